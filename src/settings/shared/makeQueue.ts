import {getSessionNumber} from '#/core/store/session';

/**
 * Writes of one record, one at a time: one that is repeated would overtake the next. Of those that
 * wait to change the same fields, only the latest is sent. Nobody waits for a player who has left.
 * Each promise ends with its turn.
 */
export function makeQueue<Changes extends object>() {
  const latest = new Map<string, Changes>();
  let last: Promise<unknown> = Promise.resolve();
  let session = getSessionNumber();
  return (changes: Changes, write: () => Promise<unknown>): Promise<unknown> => {
    if (session !== getSessionNumber()) last = Promise.resolve();
    session = getSessionNumber();
    const own = session;
    const fields = Object.keys(changes).sort().join();
    latest.set(fields, changes);
    const writeInTurn = async () => {
      if (own === getSessionNumber() && latest.get(fields) === changes) await write();
    };
    last = last.then(writeInTurn, writeInTurn);
    return last;
  };
}
