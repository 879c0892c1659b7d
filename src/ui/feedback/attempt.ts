import {currentSession} from '#/core/store/session';

/**
 * Waits for a write and gives whether it succeeded. Nothing follows for somebody who has signed out
 * meanwhile.
 */
export async function attempt(
  write: Promise<unknown>,
  onFailure: (error: unknown) => void,
): Promise<boolean> {
  const session = currentSession();
  try {
    await write;
    return session === currentSession();
  } catch (error) {
    if (session === currentSession()) onFailure(error);
    return false;
  }
}
