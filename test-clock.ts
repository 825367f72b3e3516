/**
 * For tests alone: the clock starts at `TEST_TIME`, so that what a test says doesn't hang on the day it runs.
 * The configurations of Jest and of the browser flows name one; any other can be tried.
 */

/** How far tests are ahead of the machine's clock, in milliseconds. */
export const ahead = Date.parse(process.env.TEST_TIME ?? '') - Date.now();

/** Stands by itself, so that a page can run it too. */
export function moveClock(by: number): void {
  const machineNow = Date.now;
  const now = () => machineNow() + by;
  Date.now = now;
  globalThis.Date = new Proxy(Date, {
    construct: (target, parts, made) => Reflect.construct(target, parts.length ? parts : [now()], made),
  });
}

moveClock(ahead);
