/**
 * Counts sign-outs. Asynchronous code remembers the number and drops its result if the number has
 * changed, because the result belongs to the previous user.
 */
let signOutCount = 0;

export const UNAUTH = 'UNAUTH';

export function getSessionNumber(): number {
  return signOutCount;
}

export function endSession(): void {
  signOutCount += 1;
}
