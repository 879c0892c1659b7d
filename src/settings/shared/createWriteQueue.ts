import {getSessionNumber} from '#/core/store/session';

/**
 * Creates a function that sends changes of a record, such as the player's account, one at a time.
 * If requests ran in parallel, the retry of an old change could overwrite a newer one.
 *
 * If several queued changes affect the same fields, only the latest is sent. After a sign-out,
 * queued changes are dropped. Each returned promise settles when its change was sent or dropped.
 */
export function createWriteQueue<Changes extends object>() {
  const latestChanges = new Map<string, Changes>();
  let lastWrite: Promise<unknown> = Promise.resolve();
  let lastSession = getSessionNumber();
  return (changes: Changes, write: () => Promise<unknown>): Promise<unknown> => {
    const session = getSessionNumber();
    // Don't wait for requests of the previous player, who has signed out.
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
