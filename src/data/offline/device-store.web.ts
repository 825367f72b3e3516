/*
 * Keeps the device's entries in IndexedDB for the browser. All operations share one connection,
 * and each opens its own transaction on it; writes resolve only when theirs has completed.
 */
import type { DeviceStore } from './device-store';

const settled = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

let database: Promise<IDBDatabase> | undefined;

function open(): Promise<IDBDatabase> {
  const request = indexedDB.open('kelvora', 1);
  request.onupgradeneeded = () => request.result.createObjectStore('entries');
  return settled(request);
}

async function entries(mode: IDBTransactionMode) {
  // Concurrent first calls share one opening. A failed one is forgotten, so that the next call
  // tries again.
  database ??= open().catch((error: unknown) => {
    database = undefined;
    throw error;
  });
  return (await database).transaction('entries', mode).objectStore('entries');
}

/** Runs writes in one transaction and ends when it is on disk. */
async function write(change: (store: IDBObjectStore) => void): Promise<void> {
  // The change must issue its first request synchronously, because a transaction with nothing
  // pending completes by itself.
  const store = await entries('readwrite');
  change(store);
  await new Promise<void>((resolve, reject) => {
    store.transaction.oncomplete = () => resolve();
    store.transaction.onabort = () => reject(store.transaction.error);
  });
}

export const deviceStore: DeviceStore = {
  get: async (key) => (await settled<string | undefined>((await entries('readonly')).get(key))) ?? null,
  set: (values) =>
    write((store) => {
      for (const [key, value] of Object.entries(values)) store.put(value, key);
    }),
  change: (key, change) =>
    write((store) => {
      // Reading and putting within one readwrite transaction keeps another tab's write from coming
      // in between and being lost.
      const read: IDBRequest<string | undefined> = store.get(key);
      read.onsuccess = () => store.put(change(read.result ?? null), key);
    }),
  remove: (keys) =>
    write((store) => {
      for (const key of keys) store.delete(key);
    }),
  keys: async () => (await settled((await entries('readonly')).getAllKeys())).map(String),
};
