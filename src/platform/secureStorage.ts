import * as SecureStore from 'expo-secure-store';

/** Also while the phone is locked: a login that can't be kept then is lost, the old one is spent. */
const OPTIONS = {keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK};

/** Secrets that outlive the process, in the phone's own keychain. */
export const secureStorage = {
  get: (key: string): Promise<string | null> => SecureStore.getItemAsync(key),
  set: (key: string, value: string): Promise<void> => SecureStore.setItemAsync(key, value, OPTIONS),
  remove: (key: string): Promise<void> => SecureStore.deleteItemAsync(key),
};
