/**
 * Counts sign-outs. Whoever starts something for the signed-in user remembers the number and drops
 * the answer when the number has changed: it belongs to somebody who has left.
 */
let signOuts = 0;

export const UNAUTH = 'UNAUTH';

export function currentSession(): number {
  return signOuts;
}

export function endSession(): void {
  signOuts += 1;
}
