import { createEmitter } from '@/lib';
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
/** How many actions run, and what was dropped meanwhile without a word to those who read it. */
let actions = 0;
const untold = new Set<QueryFamily>();
const longestHoldMs = 1000;
let endOfHold: ReturnType<typeof setTimeout> | undefined;

/** Counts reads and drops, to tell which came first. */
let moment = 0;
const drops = new Map<string, number>();

export const nextMoment = () => {
  moment += 1;
  return moment;
};

/** Whether a write of the user's own has changed what was read under this key at that moment. */
export const wasDroppedSince = (key: string, readAt: number) =>
  [...drops].some(([prefix, droppedAt]) => droppedAt > readAt && key.startsWith(prefix));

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
  if (actions === 0) tellReaders();
  else endOfHold ??= setTimeout(tellReaders, longestHoldMs);
}

/** Whether one of these names the key, or the beginning of it. */
export const isWithin = (key: string, prefixes: readonly string[]) =>
  prefixes.some((prefix) => key.startsWith(prefix));

function tellReaders(): void {
  actions += 1;
  try {
    // What a listener drops in its turn is told as well, once.
    while (untold.size > 0) {
      const prefixes = [...untold];
      untold.clear();
      for (const listener of [...invalidationListeners]) listener(prefixes);
    }
  } finally {
    actions -= 1;
    clearTimeout(endOfHold);
    endOfHold = undefined;
  }
}

/**
 * Runs an action of several writes: whoever reads what they change loads once at its end, and not after each.
 * While a long one runs, they load every second at most.
 */
export async function holdReaders<T>(action: () => Promise<T>): Promise<T> {
  actions += 1;
  try {
    return await action();
  } finally {
    actions -= 1;
    tellReaders();
  }
}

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

/** Waits for a step of a record, and shows what it has become before the next step is offered. */
export async function takeStep<T, Answer>(record: ServiceQuery<T>, step: Promise<Answer>): Promise<Answer> {
  const answer = await step;
  await refreshQuery(record);
  return answer;
}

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
