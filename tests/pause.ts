const MIN_TURNS = 30;

/**
 * Waits in short turns, of which each gives the app and the sandbox in this process their share. On
 * a busy machine the time alone would be over before what is under way has got anywhere.
 */
export async function pause(ms = 100): Promise<void> {
  const end = performance.now() + ms;
  for (let turn = 0; turn < MIN_TURNS || performance.now() < end; turn += 1) {
    await new Promise(resolve => setTimeout(resolve, 2));
  }
}
