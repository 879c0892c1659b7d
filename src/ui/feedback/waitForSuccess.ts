import {getSessionNumber} from '#/core/store/session';

/**
 * Waits until a request has finished, and returns whether it succeeded. If the user has signed out
 * in the meantime, returns `false` and doesn't call `onFailure`, so that the next user isn't
 * affected.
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
