import * as SecureStore from 'expo-secure-store';
import {keyValueStorage} from './keyValueStorage';

/** Also while the phone is locked: a login that can't be kept then is lost, the old one is spent. */
const OPTIONS = {keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK};

/**
 * iPhones delete an app without its secrets. This note goes with the app: what the keychain holds
 * without one was left by an earlier installation, perhaps by another player.
 */
const getInstallMarkerKey = (key: string) => `keychain/${key}`;

/** Secrets that outlive the process, in the phone's own keychain. */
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
