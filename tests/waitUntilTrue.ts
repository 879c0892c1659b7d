/**
 * If more time passes between two checks, this process was blocked, for example while loading
 * modules. The additional time doesn't count toward the limit.
 */
const MAX_COUNTED_TURN_MS = 500;

/** Waits until `isTrue` returns a truthy value. Returns false if the time limit ends first. */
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
