const PREFIX = 'secure/';

/** Not secure, because browsers have no keychain. Only developers use the app in a browser. */
export const secureStorage = {
  get: async (key: string): Promise<string | null> => localStorage.getItem(PREFIX + key),
  set: async (key: string, value: string): Promise<void> =>
    localStorage.setItem(PREFIX + key, value),
  remove: async (key: string): Promise<void> => localStorage.removeItem(PREFIX + key),
};
