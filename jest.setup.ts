/** The device, as far as tests need one: stores in memory and a connection that is there. */

const mockStore = () => {
  const entries = new Map<string, string>();
  return {
    getItem: async (key: string) => entries.get(key) ?? null,
    multiSet: async (pairs: [string, string][]) => {
      for (const [key, value] of pairs) entries.set(key, value);
    },
    multiRemove: async (keys: string[]) => {
      for (const key of keys) entries.delete(key);
    },
    getAllKeys: async () => [...entries.keys()],
  };
};

jest.mock('expo-sqlite/kv-store', () => ({ __esModule: true, default: mockStore() }));

jest.mock('expo-secure-store', () => {
  const secrets = new Map<string, string>();
  return {
    getItemAsync: async (key: string) => secrets.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void secrets.set(key, value),
    deleteItemAsync: async (key: string) => void secrets.delete(key),
  };
});

jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: true, isInternetReachable: true }),
  addNetworkStateListener: () => ({ remove: () => {} }),
}));
