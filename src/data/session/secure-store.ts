import * as SecureStore from 'expo-secure-store';

/** Short secrets, encrypted by the device. */
export const secureStore = {
  get: (key: string) => SecureStore.getItemAsync(key),
  set: (key: string, value: string) => SecureStore.setItemAsync(key, value),
  remove: (key: string) => SecureStore.deleteItemAsync(key),
  /** Whether the key is known at once to be missing. Here that takes a look into the encrypted store. */
  isKnownEmpty: (_key: string) => false,
};
