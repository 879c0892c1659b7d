/**
 * Counts sign-outs. Whoever starts something for the signed-in user remembers the number and drops
 * the answer when the number has changed: it belongs to somebody who has left.
 */
let signOutCount = 0;

export const UNAUTH = 'UNAUTH';

export function getSessionNumber(): number {
  return signOutCount;
}

export function endSession(): void {
  signOutCount += 1;
}
