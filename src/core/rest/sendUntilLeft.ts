import {keyValueStorage} from '#/platform/keyValueStorage';
import type {CallOptions} from './client';
import {whenBack} from './whenBack';

/** Enough for a slow line to make its first connection. */
const FIRST_WAIT_MS = 8000;
/** Enough for one that has come back to take along what waits. */
const WAIT_AFTER_RETURN_MS = 1000;

/** Kept once this phone has told that a call's body has left it. Then silence says that none has. */
const TELLS = 'tellsWhatLeaves';

/**
 * For a call that must not arrive twice. One that may have arrived is waited for, however long that
 * takes; one that finds no way out of the phone is given up, and sent anew.
 */
export function sendUntilLeft<T>(send: (options: CallOptions) => Promise<T>): Promise<T> {
  let hasLeft = false;
  let current: AbortController;
  let next: ReturnType<typeof setTimeout>;
  let stop = () => {};
  const answered = new Promise<T>((resolve, reject) => {
    const attempt = (wait: number) => {
      const control = new AbortController();
      current = control;
      clearTimeout(next);
      next = setTimeout(() => sendAnew(wait * 2), wait);
      const onUploadProgress = () => {
        if (control === current) hasLeft = true;
      };
      send({signal: control.signal, onUploadProgress}).then(resolve, error => {
        if (control === current) reject(error);
      });
    };
    async function sendAnew(wait: number) {
      const control = current;
      const canTell = await keyValueStorage.get(TELLS).catch(() => null);
      if (hasLeft || !canTell || control !== current) return;
      control.abort();
      attempt(wait);
    }
    attempt(FIRST_WAIT_MS);
    stop = whenBack(() => {
      clearTimeout(next);
      next = setTimeout(() => sendAnew(FIRST_WAIT_MS), WAIT_AFTER_RETURN_MS);
    });
  });
  return answered.finally(() => {
    clearTimeout(next);
    stop();
    if (hasLeft) keyValueStorage.set(TELLS, 'true').catch(() => undefined);
  });
}
