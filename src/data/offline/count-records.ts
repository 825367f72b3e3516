import { deviceStore } from './device-store';
import { getOfflineCacheScope } from './offline-cache';

const prefix = 'kl-stock-count:';
/** What was counted and the service doesn't have yet. There is none once it has everything. */
const unsent = ':unsent';

/** Before the counts of this user in this company. */
const ownPrefix = () => `${prefix}${getOfflineCacheScope()}:`;

/** The ids of the counts of which something still waits here. */
export async function countsWithUnsent(): Promise<string[]> {
  const own = ownPrefix();
  const keys = (await deviceStore.keys()).filter((key) => key.startsWith(own) && key.endsWith(unsent));
  return keys.map((key) => key.slice(own.length, -unsent.length));
}

/**
 * What this phone keeps of a stock count, so that the user counts on without a connection and after a
 * restart: the list as it was last read, and what waits to be sent.
 */
export function countRecords<List, Unsent>(countId: string) {
  const key = ownPrefix() + countId;
  const record = <T>(name: string) => ({
    async load(): Promise<T | null> {
      try {
        return JSON.parse((await deviceStore.get(name)) ?? 'null');
      } catch {
        return null;
      }
    },
    save: (value: T | null) =>
      value === null ? deviceStore.remove([name]) : deviceStore.set({ [name]: JSON.stringify(value) }),
  });
  return { list: record<List>(key), unsent: record<Unsent>(key + unsent) };
}

/** Leaves alone what waits to be sent. */
export async function clearSentCountRecords() {
  const keys = (await deviceStore.keys()).filter((key) => key.startsWith(prefix));
  await deviceStore.remove(keys.filter((key) => !key.endsWith(unsent) && !keys.includes(key + unsent)));
}
