import {getSessionNumber} from '#/core/store/session';

/**
 * Waits for a write and gives whether it succeeded. Nothing follows for somebody who has signed out
 * meanwhile.
 */
export async function waitForSuccess(
  request: Promise<unknown>,
  onFailure: (error: unknown) => void,
): Promise<boolean> {
  const session = getSessionNumber();
  try {
    await request;
    return session === getSessionNumber();
  } catch (error) {
    if (session === getSessionNumber()) onFailure(error);
    return false;
  }
}
