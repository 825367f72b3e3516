import { createEmitter, createMutex, hash } from '@/lib';
import { deviceStore } from './device-store';

/** An answer kept for reading offline: the read's full key, its data and when it was saved. */
type Entry = { k: string; d: unknown; t: number };
/** When each entry of a scope was saved, by storage key, in the order of first entry. */
type Index = Record<string, number>;

export type ServedFromCacheNote = { savedAt: number; at: number };

const entryPrefix = 'kl-qc:';
const indexPrefix = 'kl-qc-index:';
const maxEntries = 250;
const maxEntryLength = 400_000;
const noteWindowMs = 60_000;
export const OFFLINE_CACHE_MAX_AGE_MS = 14 * 24 * 3_600_000;

const inTurn = createMutex();
let scope: string | null = null;
let loadedIndex: { scope: string; index: Index } | undefined;

/** Sets whose answers are kept and served: one user in one company, or nobody's. */
export function setOfflineCacheScope(next: string | null): void {
  if (next === scope) return;
  scope = next;
  loadedIndex = undefined;
}

export const getOfflineCacheScope = () => scope;

const entryKey = (owner: string, key: string) => `${entryPrefix}${owner}:${hash(key)}`;

async function loadIndex(owner: string): Promise<Index> {
  if (loadedIndex?.scope === owner) return loadedIndex.index;
  let index: Index = {};
  try {
    index = JSON.parse((await deviceStore.get(indexPrefix + owner)) ?? '{}');
  } catch {
    // An index that can't be read starts anew; its entries are replaced as they are read again.
  }
  if (scope === owner) loadedIndex = { scope: owner, index };
  return index;
}

async function store(owner: string, key: string, data: unknown, time: number): Promise<void> {
  const entry: Entry = { k: key, d: data, t: time };
  const text = JSON.stringify(entry);
  if (text.length > maxEntryLength) return;

  const name = entryKey(owner, key);
  const index = { ...(await loadIndex(owner)), [name]: time };
  const oldestFirst = Object.keys(index).sort((a, b) => (index[a] ?? 0) - (index[b] ?? 0));
  const evicted = oldestFirst.slice(0, Math.max(0, oldestFirst.length - maxEntries));
  for (const old of evicted) delete index[old];

  await deviceStore.set({ [name]: text, [indexPrefix + owner]: JSON.stringify(index) });
  if (loadedIndex?.scope === owner) loadedIndex.index = index;
  if (evicted.length > 0) await deviceStore.remove(evicted);
}

/** Keeps an answer for the current scope. Never fails: a full device only costs the copy. */
export async function writePersisted(key: string, data: unknown, time = Date.now()): Promise<void> {
  const owner = scope;
  if (owner === null) return;
  await inTurn(() => store(owner, key, data, time)).catch(() => {});
}

const isUsable = ({ t }: Entry) => Date.now() - t <= OFFLINE_CACHE_MAX_AGE_MS;

export async function readPersisted<T>(key: string): Promise<{ data: T; savedAt: number } | null> {
  const owner = scope;
  if (owner === null) return null;
  try {
    const text = await deviceStore.get(entryKey(owner, key));
    if (text === null || scope !== owner) return null;
    const entry: Entry = JSON.parse(text);
    return entry.k === key && isUsable(entry) ? { data: entry.d as T, savedAt: entry.t } : null;
  } catch {
    return null;
  }
}

/** The kept answers of all reads whose keys begin alike, the oldest first. */
export async function readPersistedAnswers<T>(prefix: string): Promise<{ data: T; savedAt: number }[]> {
  const owner = scope;
  if (owner === null) return [];
  try {
    const names = Object.keys(await inTurn(() => loadIndex(owner)));
    const texts = await Promise.all(names.map((name) => deviceStore.get(name)));
    // The key stands first, so that the other entries needn't be read.
    const start = JSON.stringify({ k: prefix }).slice(0, -2);
    const entries = texts.flatMap((text): Entry[] => (text?.startsWith(start) ? [JSON.parse(text)] : []));
    if (scope !== owner) return [];
    return entries
      .filter(isUsable)
      .sort((a, b) => a.t - b.t)
      .map(({ d, t }) => ({ data: d as T, savedAt: t }));
  } catch {
    return [];
  }
}

/** Removes the kept answers of every scope, also those still waiting to be written. */
export async function purgeOfflineCache(): Promise<void> {
  await inTurn(async () => {
    loadedIndex = undefined;
    const keys = await deviceStore.keys();
    await deviceStore.remove(
      keys.filter((key) => key.startsWith(entryPrefix) || key.startsWith(indexPrefix)),
    );
  }).catch(() => {});
}

export async function offlineCacheStats(): Promise<{ entries: number; newest: number | null }> {
  const owner = scope;
  if (owner === null) return { entries: 0, newest: null };
  const times = Object.values(await inTurn(() => loadIndex(owner)));
  return { entries: times.length, newest: times.length > 0 ? Math.max(...times) : null };
}

const served = createEmitter();
let note: ServedFromCacheNote | null = null;

/** Tells that a read was answered from here. Reads in one burst count as old as the oldest. */
export function noteServedFromCache(savedAt: number): void {
  const now = Date.now();
  const sameBurst = note !== null && now - note.at < noteWindowMs;
  note = { savedAt: sameBurst && note ? Math.min(note.savedAt, savedAt) : savedAt, at: now };
  served.emit();
}

export const getServedFromCache = () => note;
export const subscribeServedFromCache = served.subscribe;
