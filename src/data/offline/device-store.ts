import AsyncStorage from 'expo-sqlite/kv-store';
import { createMutex } from '@/lib';

/**
 * The device's key-value store. It sits on a database file, because the usual store of
 * Android ends at 6 MB and the answers kept for reading offline want far more.
 */
export interface DeviceStore {
  get(key: string): Promise<string | null>;
  /** Writes all entries or none. */
  set(entries: Record<string, string>): Promise<void>;
  /** Writes what the change makes of the entry as it stands by then: another tab of the browser may have written, too. */
  change(key: string, change: (entry: string | null) => string): Promise<void>;
  remove(keys: readonly string[]): Promise<void>;
  keys(): Promise<string[]>;
}

// A write locks the file, and whatever meets the lock fails at once instead of waiting.
const runExclusive = createMutex();

export const deviceStore: DeviceStore = {
  get: (key) => runExclusive(() => AsyncStorage.getItem(key)),
  set: (entries) => runExclusive(() => AsyncStorage.multiSet(Object.entries(entries))),
  change: (key, change) =>
    runExclusive(async () => AsyncStorage.multiSet([[key, change(await AsyncStorage.getItem(key))]])),
  remove: (keys) => runExclusive(() => AsyncStorage.multiRemove([...keys])),
  keys: () => runExclusive(() => AsyncStorage.getAllKeys()),
};
