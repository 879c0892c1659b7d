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
 * The latest refresh token. Only set if the keychain failed to store this token and still contains
 * the previous one.
 */
let unsavedToken: string | undefined;

/** Returns the refresh token, which is the only credential that is stored on the phone. */
export const readRefreshToken = (): Promise<string | null> =>
  runInOrder(async () => unsavedToken ?? secureStorage.get(KEY));

export const storeRefreshToken = (token: string): Promise<void> =>
  runInOrder(async () => {
    unsavedToken = token;
    await secureStorage.set(KEY, token);
    unsavedToken = undefined;
  });

export const removeRefreshToken = (): Promise<void> =>
  runInOrder(async () => {
    unsavedToken = undefined;
    await secureStorage.remove(KEY);
  });

/**
 * Resolves after all pending writes. Wait for this before restarting the app. Otherwise the refresh
 * token might not be deleted after a sign-out, and the player would be signed in again.
 */
export const waitForTokenWrites = (): Promise<unknown> => lastOperation;
