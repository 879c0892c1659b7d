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

/** The latest refresh token, or null after a sign-out. Undefined if the keychain is up to date. */
let unsavedToken: string | null | undefined;

async function saveLatestToken(): Promise<void> {
  const token = unsavedToken;
  if (token === undefined) return;
  await (token === null ? secureStorage.remove(KEY) : secureStorage.set(KEY, token));
  // The token might have changed again during the write. The next operation then saves it.
  if (unsavedToken === token) unsavedToken = undefined;
}

/**
 * Saves the latest change, and repeats failed attempts. Each refresh token works only once, so the
 * player would be signed out at the next start if the new token were never saved. The returned
 * promise only waits for the first attempt.
 */
function tryToSave(failures = 0): Promise<void> {
  const result = runInOrder(saveLatestToken);
  result.catch(() => setTimeout(tryToSave, getStorageRetryDelay(failures), failures + 1));
  return result;
}

function changeToken(token: string | null): Promise<void> {
  unsavedToken = token;
  return tryToSave();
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
