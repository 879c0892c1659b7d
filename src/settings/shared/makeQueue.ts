/**
 * Writes of one record, one at a time: one that is repeated would overtake the next. Of those that
 * wait to change the same fields, only the latest is sent.
 */
export function makeQueue<Changes extends object>() {
  const latest = new Map<string, Changes>();
  let last: Promise<unknown> = Promise.resolve();
  return (changes: Changes, write: () => Promise<unknown>): void => {
    const fields = Object.keys(changes).sort().join();
    latest.set(fields, changes);
    const writeInTurn = () => latest.get(fields) === changes && write();
    last = last.then(writeInTurn, writeInTurn);
  };
}
