/** A browser keeps the page while its user picks a file. */
export const pickFrom = <Picked>(_page: object, pick: () => Promise<Picked>): Promise<Picked> => pick();
export const recoverInterruptedPick = async () => null;
export const takeInterruptedFiles = (_pathname: string) => [];
