/*
 * Checks that a secret is ignored once its install marker is gone, even though the keychain still
 * has it.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import {secureStorage} from './secureStorage';

/**
 * Jest moves `jest.mock` to the top and lets its factory use only outer variables whose names
 * start with `mock`.
 */
const mockKeychain = new Map<string, string>();
jest.mock('expo-secure-store', () => ({
  getItemAsync: async (key: string) => mockKeychain.get(key) ?? null,
  setItemAsync: async (key: string, value: string) => void mockKeychain.set(key, value),
}));

test('ignores a secret from an earlier installation', async () => {
  await secureStorage.set('login', 'mine');
  expect(await secureStorage.get('login')).toBe('mine');

  await AsyncStorage.clear();
  expect(mockKeychain.size).toBe(1);
  expect(await secureStorage.get('login')).toBeNull();
});
