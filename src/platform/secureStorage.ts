import * as SecureStore from 'expo-secure-store';
import {keyValueStorage} from './keyValueStorage';

/**
 * Tokens must be writable while the phone is locked. Each refresh token works only once, so the
 * player would be signed out if the new token couldn't be saved. A backup of an iPhone must not
 * contain a token that works on another phone.
 */
const OPTIONS = {keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY};

/**
 * Each secret is saved together with a marker. This function returns the marker's storage key. When
 * the app is deleted, iOS deletes the marker but keeps the secret. Secrets without a marker are
 * ignored, because they can belong to someone who used the phone before.
 */
const getInstallMarkerKey = (key: string) => `keychain/${key}`;

/** Stores secrets permanently in the phone's keychain. */
export const secureStorage = {
  async get(key: string): Promise<string | null> {
    const secret = await SecureStore.getItemAsync(key);
    return secret && (await keyValueStorage.get(getInstallMarkerKey(key))) ? secret : null;
  },
  async set(key: string, value: string): Promise<void> {
    await SecureStore.setItemAsync(key, value, OPTIONS);
    await keyValueStorage.set(getInstallMarkerKey(key), 'true');
  },
  remove: (key: string): Promise<void> => SecureStore.deleteItemAsync(key),
};
