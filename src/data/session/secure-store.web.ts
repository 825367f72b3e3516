/** The browser has no encrypted store: here the secrets live as long as the tab. */
export const secureStore = {
  get: async (key: string) => sessionStorage.getItem(key),
  set: async (key: string, value: string) => sessionStorage.setItem(key, value),
  remove: async (key: string) => sessionStorage.removeItem(key),
  isKnownEmpty: (key: string) => sessionStorage.getItem(key) === null,
};
