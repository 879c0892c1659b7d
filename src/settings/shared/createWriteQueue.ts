import {getSessionNumber} from '#/core/store/session';

/**
 * Creates a queue that sends the writes to a record one at a time, because a retried write could
 * otherwise overwrite a newer one. If several queued writes change the same fields, only the latest
 * is sent. Writes of a signed-out player are dropped, and new writes don't wait for them. Each
 * promise settles when its write has been sent or skipped.
 */
export function createWriteQueue<Changes extends object>() {
  const latestChanges = new Map<string, Changes>();
  let lastWrite: Promise<unknown> = Promise.resolve();
  let lastSession = getSessionNumber();
  return (changes: Changes, write: () => Promise<unknown>): Promise<unknown> => {
    const session = getSessionNumber();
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
