/**
 * What the phone's engine has beyond the `lib` of tsconfig.json. It takes its newer functions one by one:
 * `toSorted` is missing, for example. What the types can't tell apart, hermes.grit finds.
 */
interface NewerArrayMethods<T> {
  findLast(predicate: (value: T, index: number) => unknown): T | undefined;
  findLastIndex(predicate: (value: T, index: number) => unknown): number;
  toReversed(): T[];
  toSpliced(start: number, deleteCount?: number, ...items: T[]): T[];
  with(index: number, value: T): T[];
}

interface Array<T> extends NewerArrayMethods<T> {}
interface ReadonlyArray<T> extends NewerArrayMethods<T> {}
