import {secureStorage} from '#/platform/secureStorage';

const KEY = 'refresh_token';

let lastOperation: Promise<unknown> = Promise.resolve();

/** Runs keychain operations one after another, even if an earlier operation has failed. */
function runInOrder<T>(operation: () => Promise<T>): Promise<T> {
  const result = lastOperation.then(operation, operation);
  lastOperation = result.catch(() => undefined);
  return result;
}

/** The latest refresh token, if the keychain couldn't store it and still contains the old token. */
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

/** Resolves after all pending writes. Restarting the app before that could undo a sign-out. */
export const waitForTokenWrites = (): Promise<unknown> => lastOperation;
