import {getSessionNumber} from '#/core/store/session';

/**
 * Writes of one record, one at a time: one that is repeated would overtake the next. Of those that
 * wait to change the same fields, only the latest is sent. Nobody waits for a player who has left.
 * Each promise ends with its turn.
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
