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

/** Names the answers of one user in one company. */
export const offlineScope = (userId: string, organizationId = '', companyId = '') =>
  [userId, organizationId, companyId].join(':');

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

const isUsable = (savedAt: number) => Date.now() - savedAt <= OFFLINE_CACHE_MAX_AGE_MS;

export async function readPersisted<T>(key: string): Promise<{ data: T; savedAt: number } | null> {
  const owner = scope;
  if (owner === null) return null;
  try {
    const text = await deviceStore.get(entryKey(owner, key));
    if (text === null || scope !== owner) return null;
    const entry: Entry = JSON.parse(text);
    return entry.k === key && isUsable(entry.t) ? { data: entry.d as T, savedAt: entry.t } : null;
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
      .filter(({ t }) => isUsable(t))
      .sort((a, b) => a.t - b.t)
      .map(({ d, t }) => ({ data: d as T, savedAt: t }));
  } catch {
    return [];
  }
}

/** Removes entries of a scope's index, and then their records. */
async function evict(owner: string, isOut: (name: string, savedAt: number) => boolean): Promise<void> {
  const index = await loadIndex(owner);
  const out = Object.entries(index).flatMap(([name, savedAt]) => (isOut(name, savedAt) ? [name] : []));
  if (out.length === 0) return;
  for (const name of out) delete index[name];
  await deviceStore.set({ [indexPrefix + owner]: JSON.stringify(index) });
  await deviceStore.remove(out);
}

/** Removes an answer that the user may no longer see. */
export async function forgetPersisted(key: string): Promise<void> {
  const owner = scope;
  if (owner === null) return;
  const refused = entryKey(owner, key);
  await inTurn(() => evict(owner, (name) => name === refused)).catch(() => {});
}

const isOwnRecord = (key: string) => key.startsWith(entryPrefix) || key.startsWith(indexPrefix);

/** Removes what is too old to serve, and the answers of all scopes but these, such as those of a lost company. */
export async function tidyOfflineCache(scopes: readonly string[]): Promise<void> {
  const belongsToScope = (key: string) =>
    scopes.some((owner) => key === indexPrefix + owner || key.startsWith(`${entryPrefix}${owner}:`));
  await inTurn(async () => {
    const keys = await deviceStore.keys();
    await deviceStore.remove(keys.filter((key) => isOwnRecord(key) && !belongsToScope(key)));
    for (const owner of scopes) await evict(owner, (_, savedAt) => !isUsable(savedAt));
  }).catch(() => {});
}

/** Removes the kept answers of every scope, also those still waiting to be written. */
export async function purgeOfflineCache(): Promise<void> {
  await inTurn(async () => {
    loadedIndex = undefined;
    await deviceStore.remove((await deviceStore.keys()).filter(isOwnRecord));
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
