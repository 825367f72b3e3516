/**
 * The app has a query cache of its own: a library's knows neither the copies kept on the device nor what the user saw
 * as they pressed, against which a write is checked.
 */
import { createEmitter, within } from '@/lib';
import { writePersisted } from '../offline/offline-cache';
import type { QueryFamily } from './families';
import type { Query, ServiceQuery } from './queries';

type Entry = { data: unknown; fetchedAt: number };

// An answer from the offline cache is as old as the hills: it shows, and any reader that can
// reach the service asks anew.
const longAgo = 0;

/** As many answers as somebody comes back to; one may hold thousands of rows. */
const MOST_ENTRIES = 200;
const entries = new Map<string, Entry>();

function keep(key: string, entry: Entry): void {
  // The newest stand last.
  entries.delete(key);
  entries.set(key, entry);
  const [oldest] = entries.keys();
  if (entries.size > MOST_ENTRIES && oldest !== undefined) entries.delete(oldest);
}

const inFlight = new Map<string, Promise<unknown>>();
const cleared = createEmitter();
const invalidationListeners = new Set<(prefixes: readonly string[]) => void>();
/** When the running actions began, and what was dropped meanwhile without a word to those who read it. */
const actions: number[] = [];
const untold = new Set<QueryFamily>();
const longestHoldMs = 1000;
let endOfHold: ReturnType<typeof setTimeout> | undefined;
let isTelling = false;

/** What the screen in front reads again after a write. */
const readingAgain = new Set<Promise<void>>();
const longestWaitMs = 10_000;

/** Counts reads, presses and drops, to tell which came first. */
let moment = 0;
const drops = new Map<string, number>();
/** The families that writes under way are changing. */
const changing = new Set<readonly QueryFamily[]>();

export const nextMoment = () => {
  moment += 1;
  return moment;
};

/** Marks what a write is changing until the returned function is called. */
export function beginChange(families: readonly QueryFamily[]): () => void {
  // Two writes of the same families are two.
  const own = [...families];
  changing.add(own);
  return () => void changing.delete(own);
}

/** Whether what was read then may have been changed by the very action that asks, or by a write that is under way. */
export function isOwnChange(key: string | null, readAt: number, pressedAt: number): boolean {
  if (key === null) return false;
  const since = Math.max(readAt, Math.min(pressedAt, ...actions));
  return (
    [...changing].some((families) => isWithin(key, families)) ||
    [...drops].some(([prefix, droppedAt]) => droppedAt > since && key.startsWith(prefix))
  );
}

export const getCachedQuery = (key: string): unknown => entries.get(key)?.data;

export function getFreshQuery(key: string, staleMs: number): Entry | undefined {
  const entry = entries.get(key);
  return entry && Date.now() - entry.fetchedAt < staleMs ? entry : undefined;
}

export const dropCachedQuery = (key: string) => entries.delete(key);

/**
 * Asks once for everybody who reads `key` at the moment, and keeps the answer. With `fresh` the
 * service is asked in any case: an earlier request may not know yet what a colleague has changed.
 */
export function fetchShared<T>({ key, fetch }: Query<T>, fresh = false): Promise<T> {
  const running = fresh ? undefined : inFlight.get(key);
  // One key names one kind of answer, so whoever asked first asked for the same type.
  if (running) return running as Promise<T>;
  let isOld = false;
  const onStored = () => {
    isOld = true;
  };
  const request: Promise<T> = fetch({ fresh, onStored })
    .then((data) => {
      if (inFlight.get(key) === request) keep(key, { data, fetchedAt: isOld ? longAgo : Date.now() });
      return data;
    })
    .finally(() => {
      if (inFlight.get(key) === request) inFlight.delete(key);
    });
  inFlight.set(key, request);
  return request;
}

/**
 * Drops the answers of these families after a write. Requests that began before it are let go, as
 * they may not know of it yet, and mounted readers load again when their screen is in front.
 */
export function invalidateQueries(...families: readonly QueryFamily[]): void {
  const droppedAt = nextMoment();
  for (const family of families) drops.set(family, droppedAt);
  for (const map of [entries, inFlight]) {
    for (const key of [...map.keys()]) if (isWithin(key, families)) map.delete(key);
  }
  for (const family of families) untold.add(family);
  if (actions.length === 0) tellReaders();
  else endOfHold ??= setTimeout(tellReaders, longestHoldMs);
}

/** Whether one of these names the key, or the beginning of it. */
export const isWithin = (key: string, prefixes: readonly string[]) =>
  prefixes.some((prefix) => key.startsWith(prefix));

function tellReaders(): void {
  if (isTelling) return;
  isTelling = true;
  try {
    // What a listener drops in its turn is told as well, once.
    while (untold.size > 0) {
      const prefixes = [...untold];
      untold.clear();
      for (const listener of [...invalidationListeners]) listener(prefixes);
    }
  } finally {
    isTelling = false;
    clearTimeout(endOfHold);
    endOfHold = undefined;
  }
}

/**
 * Runs an action of several writes: whoever reads what they change loads once at its end, and not after each.
 * While a long one runs, they load every second at most.
 */
export async function holdReaders<T>(action: () => Promise<T>): Promise<T> {
  const began = nextMoment();
  actions.push(began);
  try {
    return await action();
  } finally {
    actions.splice(actions.indexOf(began), 1);
    tellReaders();
  }
}

/** Notes that a reader in front loads again because of a write, until the returned function is called. */
export function beginReadingAgain(): () => void {
  let end = () => {};
  const ended = new Promise<void>((resolve) => {
    end = resolve;
  });
  readingAgain.add(ended);
  return () => {
    readingAgain.delete(ended);
    end();
  };
}

/** Waits until the screen in front shows what writes have changed: before that it would offer the same step again. */
export const untilReadAgain = async (): Promise<void> =>
  void (await within(longestWaitMs, Promise.all(readingAgain)));

/** Shows every reader what a write has answered about a record, in place of any answer that is on its way. */
export function setQueryData<T>({ key, offlineKey }: ServiceQuery<T>, data: T): void {
  inFlight.delete(key);
  keep(key, { data, fetchedAt: Date.now() });
  if (offlineKey) writePersisted(offlineKey, data);
  for (const listener of [...invalidationListeners]) listener([key]);
}

/** Reads a record as it is by now, for whoever checks it before a write, and shows that on every screen. */
export async function readAnew<T>(query: ServiceQuery<T>): Promise<T> {
  const data = await query.fetch({ fresh: true });
  setQueryData(query, data);
  return data;
}

/** Reads again what a write has changed, so that the user finds it up to date on the screen that comes next. */
export const refreshQuery = async <T>(query: ServiceQuery<T>): Promise<void> =>
  void (await readAnew(query).catch(() => {}));

export function onQueriesInvalidated(listener: (prefixes: readonly string[]) => void): () => void {
  invalidationListeners.add(listener);
  return () => {
    invalidationListeners.delete(listener);
  };
}

/** Drops everything: another user or another company reads from now on. */
export function clearQueryCache(): void {
  entries.clear();
  inFlight.clear();
  cleared.emit();
}

export const onQueryCacheCleared = cleared.subscribe;
