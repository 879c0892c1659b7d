import {getSessionNumber} from '#/core/store/session';

/**
 * Creates a function that sends the writes to a record one at a time. Otherwise a retried write
 * could overwrite a newer one.
 *
 * If several queued writes change the same fields, only the latest is sent. After a sign-out,
 * queued writes are dropped. Each promise settles when its write was sent or dropped.
 */
export function createWriteQueue<Changes extends object>() {
  const latestChanges = new Map<string, Changes>();
  let lastWrite: Promise<unknown> = Promise.resolve();
  let lastSession = getSessionNumber();
  return (changes: Changes, write: () => Promise<unknown>): Promise<unknown> => {
    const session = getSessionNumber();
    // Don't wait for the writes of a player who has signed out.
    if (session !== lastSession) lastWrite = Promise.resolve();
    lastSession = session;
    const fields = Object.keys(changes).sort().join();
    latestChanges.set(fields, changes);
    const writeInTurn = async () => {
      const isSignedOut = session !== getSessionNumber();
      const isReplaced = latestChanges.get(fields) !== changes;
      if (!isSignedOut && !isReplaced) await write();
    };
    lastWrite = lastWrite.then(writeInTurn, writeInTurn);
    return lastWrite;
  };
}
