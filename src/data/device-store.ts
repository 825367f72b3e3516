import AsyncStorage from 'expo-sqlite/kv-store';

/**
 * The device's key-value store. It sits on a database file, because the usual store of
 * Android ends at 6 MB and the answers kept for reading offline want far more.
 */
export interface DeviceStore {
  get(key: string): Promise<string | null>;
  /** Writes all entries or none. */
  set(entries: Record<string, string>): Promise<void>;
  remove(keys: readonly string[]): Promise<void>;
  keys(): Promise<string[]>;
}

export const deviceStore: DeviceStore = {
  get: (key) => AsyncStorage.getItem(key),
  set: (entries) => AsyncStorage.multiSet(Object.entries(entries)),
  remove: (keys) => AsyncStorage.multiRemove([...keys]),
  keys: () => AsyncStorage.getAllKeys(),
};
