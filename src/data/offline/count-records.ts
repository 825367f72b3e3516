import { deviceStore } from './device-store';
import { getOfflineCacheScope } from './offline-cache';

const prefix = 'kl-stock-count:';
/** What was counted and the service doesn't have yet. There is none once it has everything. */
const unsent = ':unsent';
/** What this phone knows of the products that it has counted. */
const known = ':known';

/** Before the counts of this user in this company. */
const ownPrefix = () => `${prefix}${getOfflineCacheScope()}:`;

async function read<T>(key: string): Promise<T | null> {
  try {
    return JSON.parse((await deviceStore.get(key)) ?? 'null');
  } catch {
    return null;
  }
}

/** The counts that lie on this phone, and the ids of those of which something waits to be sent. */
export async function countsOnDevice<List>(): Promise<{ lists: List[]; unsentIds: string[] }> {
  const own = ownPrefix();
  const keys = (await deviceStore.keys()).filter((key) => key.startsWith(own) && key !== own + known);
  const lists = await Promise.all(keys.filter((key) => !key.endsWith(unsent)).map((key) => read<List>(key)));
  return {
    lists: lists.filter((list) => list !== null),
    unsentIds: keys.filter((key) => key.endsWith(unsent)).map((key) => key.slice(own.length, -unsent.length)),
  };
}

/**
 * What this phone keeps of a stock count, so that the user counts on without a connection and after a
 * restart: the list as it was last read, and what waits to be sent.
 */
export function countRecords<List, Unsent, Known>(countId: string) {
  const own = ownPrefix();
  const key = own + countId;
  const record = <T>(name: string) => ({
    load: () => read<T>(name),
    save: (value: T | null) =>
      value === null ? deviceStore.remove([name]) : deviceStore.set({ [name]: JSON.stringify(value) }),
  });
  return {
    list: record<List>(key),
    unsent: record<Unsent>(key + unsent),
    /** For the next count, whichever it is. */
    known: record<Known>(own + known),
  };
}

/** Leaves alone what waits to be sent. */
export async function clearSentCountRecords() {
  const keys = (await deviceStore.keys()).filter((key) => key.startsWith(prefix));
  await deviceStore.remove(keys.filter((key) => !key.endsWith(unsent) && !keys.includes(key + unsent)));
}
