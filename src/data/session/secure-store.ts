import * as SecureStore from 'expo-secure-store';

/** What was read or written since the start: each look into the encrypted store costs a decryption. */
const known = new Map<string, string | null>();

/** Short secrets, encrypted by the device. */
export const secureStore = {
  async get(key: string): Promise<string | null> {
    if (!known.has(key)) {
      const value = await SecureStore.getItemAsync(key);
      // Something may have been written meanwhile.
      if (!known.has(key)) known.set(key, value);
    }
    return known.get(key) ?? null;
  },
  async set(key: string, value: string): Promise<void> {
    await SecureStore.setItemAsync(key, value);
    known.set(key, value);
  },
  async remove(key: string): Promise<void> {
    await SecureStore.deleteItemAsync(key);
    known.set(key, null);
  },
  /** Whether the key is known at once to be missing. */
  isKnownEmpty: (key: string) => known.get(key) === null,
};
