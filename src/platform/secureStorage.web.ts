const PREFIX = 'secure/';

/** A browser has no keychain. Only developers use the app there, with accounts of the sandbox. */
export const secureStorage = {
  get: async (key: string): Promise<string | null> => localStorage.getItem(PREFIX + key),
  set: async (key: string, value: string): Promise<void> =>
    localStorage.setItem(PREFIX + key, value),
  remove: async (key: string): Promise<void> => localStorage.removeItem(PREFIX + key),
};
