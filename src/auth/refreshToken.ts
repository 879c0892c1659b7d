import {getStorageRetryDelay} from '#/core/time/backoff';
import {secureStorage} from '#/platform/secureStorage';

const KEY = 'refresh_token';

let lastOperation: Promise<unknown> = Promise.resolve();

/** Runs keychain operations one after another, even if an earlier operation has failed. */
function runInOrder<T>(operation: () => Promise<T>): Promise<T> {
  const result = lastOperation.then(operation, operation);
  lastOperation = result.catch(() => undefined);
  return result;
}

/**
 * The latest refresh token, or null after a sign-out. Only set if the keychain still contains the
 * previous token, because the last change has failed.
 */
let unsavedToken: string | null | undefined;

let changeCount = 0;

/**
 * Changes the stored token. Each refresh token works only once, so the player would be signed out
 * at the next start if the new token were never stored. Therefore, a failed change is repeated until
 * it succeeds or a newer change replaces it. The returned promise only waits for the first attempt.
 */
function changeToken(token: string | null): Promise<void> {
  changeCount += 1;
  const change = changeCount;
  async function write(): Promise<void> {
    if (change !== changeCount) return;
    unsavedToken = token;
    await (token === null ? secureStorage.remove(KEY) : secureStorage.set(KEY, token));
    unsavedToken = undefined;
  }
  function tryToWrite(failures: number): Promise<void> {
    const result = runInOrder(write);
    result.catch(() => setTimeout(tryToWrite, getStorageRetryDelay(failures), failures + 1));
    return result;
  }
  return tryToWrite(0);
}

/** Returns the refresh token, which is the only credential that is stored on the phone. */
export const readRefreshToken = (): Promise<string | null> =>
  runInOrder(async () => (unsavedToken === undefined ? secureStorage.get(KEY) : unsavedToken));

export const storeRefreshToken = (token: string): Promise<void> => changeToken(token);

export const removeRefreshToken = (): Promise<void> => changeToken(null);

/**
 * Resolves after all pending writes. Wait for this before restarting the app. Otherwise the refresh
 * token might not be deleted after a sign-out, and the player would be signed in again.
 */
export const waitForTokenWrites = (): Promise<unknown> => lastOperation;
