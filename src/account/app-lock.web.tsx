/** The browser can't check who holds it. */
export const AppLock = () => null;
