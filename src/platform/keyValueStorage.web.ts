/**
 * Keeps strings in `localStorage`. Because the methods are async, an error such as a full storage
 * rejects the promise.
 */
export const keyValueStorage = {
  get: async (key: string): Promise<string | null> => localStorage.getItem(key),
  set: async (key: string, value: string): Promise<void> => localStorage.setItem(key, value),
  remove: async (key: string): Promise<void> => localStorage.removeItem(key),
};
