const MIN_TURNS = 30;

/**
 * Waits for a time and for a number of turns of the event loop. On a busy machine, the time alone
 * could pass before the app and the sandbox in this process have made any progress.
 */
export async function pause(ms = 100): Promise<void> {
  const end = performance.now() + ms;
  for (let turn = 0; turn < MIN_TURNS || performance.now() < end; turn += 1) {
    await new Promise(resolve => setTimeout(resolve, 2));
  }
}
