import AsyncStorage from '@react-native-async-storage/async-storage';

/** Stores small strings permanently, but unencrypted. Use `secureStorage` for secrets. */
export const keyValueStorage = {
  get: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  set: (key: string, value: string): Promise<void> => AsyncStorage.setItem(key, value),
  remove: (key: string): Promise<void> => AsyncStorage.removeItem(key),
};
