import * as SecureStore from 'expo-secure-store';
import {keyValueStorage} from './keyValueStorage';

/**
 * Tokens must be writable while the phone is locked. Each refresh token works only once, so the
 * player would be signed out if the new token couldn't be saved.
 */
const OPTIONS = {keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK};

/**
 * On iOS, secrets stay in the keychain when the app is deleted, but this marker doesn't. A secret
 * without a marker is ignored, because an earlier player of the phone may have left it.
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
