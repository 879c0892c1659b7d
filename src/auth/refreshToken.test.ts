/*
 * Tests that the newest change of the refresh token wins, even if the keychain is locked or slow.
 * In these tests, `localStorage` holds the keychain's data, and fake timers let the retries run
 * without real waiting.
 */
import {secureStorage} from '#/platform/secureStorage';
import {readRefreshToken, removeRefreshToken, storeRefreshToken} from './refreshToken';

const getStoredToken = () => localStorage.getItem('secure/refresh_token');
const ignoreError = () => undefined;

/** Makes all changes of the keychain fail until the returned function is called. */
function lockKeychain() {
  const fail = () => {
    throw new Error('locked');
  };
  const spies = (['setItem', 'removeItem'] as const).map(method =>
    jest.spyOn(localStorage, method).mockImplementation(fail),
  );
  return () => {
    for (const spy of spies) spy.mockRestore();
  };
}

beforeEach(async () => {
  jest.useFakeTimers();
  await storeRefreshToken('old');
});
afterEach(() => jest.useRealTimers());

test.each<[name: string, changes: (() => Promise<void>)[], expected: string | null]>([
  ['a new token', [() => storeRefreshToken('new')], 'new'],
  [
    'only the newest token',
    [() => storeRefreshToken('new'), () => storeRefreshToken('newest')],
    'newest',
  ],
  ['no token after a sign-out', [() => storeRefreshToken('new'), removeRefreshToken], null],
  ['the token of the next sign-in', [removeRefreshToken, () => storeRefreshToken('next')], 'next'],
])('stores %s as soon as the keychain works again', async (_, changes, expected) => {
  const unlock = lockKeychain();
  // A change may reject while the keychain is locked. The tests only examine what is stored later.
  for (const change of changes) await change().catch(ignoreError);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(getStoredToken()).toBe('old');
  // Reading must already return the newest state, although the keychain still contains `old`.
  expect(await readRefreshToken()).toBe(expected);
  unlock();
  // Starts after the unlocking, so it counts only successful writes. For `new` followed by
  // `newest`, one write is allowed, and a final sign-out allows none.
  const store = jest.spyOn(localStorage, 'setItem');
  await jest.advanceTimersByTimeAsync(10_000);
  expect(getStoredToken()).toBe(expected);
  // No older change may follow.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(getStoredToken()).toBe(expected);
  expect(store.mock.calls).toHaveLength(expected ? 1 : 0);
  store.mockRestore();
});

test('deletes a token that was still being stored when the player signed out', async () => {
  // Keeps the real function, because the mock calls it after its delay.
  const {set} = secureStorage;
  jest.spyOn(secureStorage, 'set').mockImplementationOnce(async (key, value) => {
    await new Promise(resolve => setTimeout(resolve, 1000));
    await set(key, value);
  });
  void storeRefreshToken('new');
  await jest.advanceTimersByTimeAsync(500);
  // The removal starts at 500 ms, but the write lands at 1000 ms. The check at 1500 ms fails if
  // the late write survives.
  void removeRefreshToken();
  await jest.advanceTimersByTimeAsync(1000);
  expect([getStoredToken(), await readRefreshToken()]).toEqual([null, null]);
});
