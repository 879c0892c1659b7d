import {secureStorage} from '#/platform/secureStorage';

const KEY = 'refresh_token';

let lastOperation: Promise<unknown> = Promise.resolve();

/** Keychain work in the order in which it was asked for, whatever becomes of the one before. */
function runInOrder<T>(operation: () => Promise<T>): Promise<T> {
  const result = lastOperation.then(operation, operation);
  lastOperation = result.catch(() => undefined);
  return result;
}

/** A token that the keychain would not take. The one that it still holds is spent. */
let unsavedToken: string | undefined;

/** The one credential that outlives the process. */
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

/** Settles when nothing is left to write: a restart before that would undo a sign-out. */
export const waitForTokenWrites = (): Promise<unknown> => lastOperation;
