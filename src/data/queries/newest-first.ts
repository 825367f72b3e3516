import type { Query } from './queries';
import { onQueryCacheCleared } from './query-cache';

const MAX_REQUESTS = 3;
/** About as many rows as a list draws at once: those in sight, which it draws first, and some around them. */
const DRAWN_AT_ONCE = 50;

/** What is still to be asked: the latest in their order, and what has been scrolled past since. */
let latest: (() => Promise<void>)[] = [];
let earlier: (() => Promise<void>)[] = [];
let running = 0;

function askNext(): void {
  if (running === MAX_REQUESTS) return;
  const ask = latest.shift() ?? earlier.pop();
  if (!ask) return;
  running += 1;
  void ask().finally(() => {
    running -= 1;
    askNext();
  });
}

const soon = <T>(request: () => Promise<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    latest.push(() => request().then(resolve, reject));
    if (latest.length > DRAWN_AT_ONCE) earlier.push(...latest.splice(0, 1));
    askNext();
  });

/**
 * For what each row of a long list asks for itself. Lets few requests through at a time, those for what was drawn
 * last first: a list that is scrolled through asks for hundreds, and neither the rows in sight nor other screens
 * must wait behind them.
 */
export const newestFirst = <T>(query: Query<T>): Query<T> => ({
  ...query,
  fetch: (options) => soon(() => query.fetch(options)),
});

// What waits was asked for by another user, or in another company.
onQueryCacheCleared(() => {
  latest = [];
  earlier = [];
});
