/** A longer turn went into loading modules, or into waiting for a processor. */
const LONGEST_TURN_MS = 500;

/** Asks turn by turn, and tells whether the answer was yes before so much time had been used. */
export async function comesTrue(
  isTrue: () => unknown,
  limitMs: number,
  turnMs = 10,
): Promise<boolean> {
  for (let used = 0, last = performance.now(); !isTrue(); ) {
    if (used > limitMs) return false;
    await new Promise(resolve => setTimeout(resolve, turnMs));
    const now = performance.now();
    used += Math.min(now - last, LONGEST_TURN_MS);
    last = now;
  }
  return true;
}
