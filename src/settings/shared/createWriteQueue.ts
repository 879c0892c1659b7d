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
  let session = getSessionNumber();
  return (changes: Changes, write: () => Promise<unknown>): Promise<unknown> => {
    if (session !== getSessionNumber()) lastWrite = Promise.resolve();
    session = getSessionNumber();
    const queuedSession = session;
    const fields = Object.keys(changes).sort().join();
    latestChanges.set(fields, changes);
    const writeInTurn = async () => {
      if (queuedSession === getSessionNumber() && latestChanges.get(fields) === changes)
        await write();
    };
    lastWrite = lastWrite.then(writeInTurn, writeInTurn);
    return lastWrite;
  };
}
