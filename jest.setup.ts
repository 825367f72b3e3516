/** The device, as far as tests need one: stores in memory and a connection that is there. */
import { Dimensions } from 'react-native';

// A phone in the hand, with texts as they come.
Dimensions.set({ window: { width: 390, height: 844, scale: 3, fontScale: 1 } });

// The preset's own clock keeps each call of it, of which there are very many.
performance.now = Date.now;

// Kept outside the mocked modules, so that a test can load the app anew and find its device as it was.
const mockEntries = new Map<string, string>();
const mockSecrets = new Map<string, string>();

jest.mock('expo-sqlite/kv-store', () => ({
  __esModule: true,
  default: {
    getItem: async (key: string) => mockEntries.get(key) ?? null,
    multiSet: async (pairs: [string, string][]) => {
      for (const [key, value] of pairs) mockEntries.set(key, value);
    },
    multiRemove: async (keys: string[]) => {
      for (const key of keys) mockEntries.delete(key);
    },
    getAllKeys: async () => [...mockEntries.keys()],
  },
}));

jest.mock('expo-secure-store', () => ({
  getItemAsync: async (key: string) => mockSecrets.get(key) ?? null,
  setItemAsync: async (key: string, value: string) => void mockSecrets.set(key, value),
  deleteItemAsync: async (key: string) => void mockSecrets.delete(key),
}));

jest.mock('expo-network', () => ({
  getNetworkStateAsync: jest.fn(async () => ({ isConnected: true, isInternetReachable: true })),
  addNetworkStateListener: jest.fn(() => ({ remove: () => {} })),
}));

jest.mock('expo-audio', () => ({
  setAudioModeAsync: async () => {},
  createAudioPlayer: jest.fn(() => ({ seekTo: async () => {}, play: jest.fn() })),
}));

// Every test that uses the service also sees whether a write leaves something outdated on a screen.
jest.mock('./src/data/queries/queries', () => {
  const actual = jest.requireActual('./src/data/queries/queries');
  const { watchReads } = jest.requireActual('./src/data/outdated-answers');
  return { ...actual, createQueries: watchReads(actual.createQueries) };
});
