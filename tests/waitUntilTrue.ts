/** A longer turn went into loading modules, or into waiting for a processor. */
const MAX_COUNTED_TURN_MS = 500;

/** Asks turn by turn, and tells whether the answer was yes before so much time had been used. */
export async function waitUntilTrue(
  isTrue: () => unknown,
  limitMs: number,
  intervalMs = 10,
): Promise<boolean> {
  for (let elapsedMs = 0, lastCheck = performance.now(); !isTrue(); ) {
    if (elapsedMs > limitMs) return false;
    await new Promise(resolve => setTimeout(resolve, intervalMs));
    const now = performance.now();
    elapsedMs += Math.min(now - lastCheck, MAX_COUNTED_TURN_MS);
    lastCheck = now;
  }
  return true;
}
