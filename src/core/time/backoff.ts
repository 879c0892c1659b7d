/**
 * Creates a function that returns the delay before a retry. The delay grows with the number of the
 * attempt, which starts at 0.
 */
export function makeDecayer({
  size,
  decay,
  maxSize,
}: {
  size: number;
  decay: number;
  maxSize: number;
}) {
  return (attempt: number): number => Math.min(size * decay ** attempt, maxSize);
}

/** The delay before reconnecting to a server that keeps rejecting access tokens, even new ones. */
export const getRefusedTokenDelay = makeDecayer({size: 4000, decay: 2, maxSize: 60_000});

/**
 * The retry delay for requests that sagas send in the background. It can get long, because these
 * requests are also retried when the app returns to the foreground.
 */
export const getWorkerRetryDelay = makeDecayer({size: 500, decay: 2, maxSize: 600_000});

const getNormalRefetchDelay = makeDecayer({size: 5000, decay: 2, maxSize: 120_000});
const getFastRefetchDelay = makeDecayer({size: 1000, decay: 2, maxSize: 10_000});
/** Fast retries reach this number of failures after almost five minutes. */
const MAX_FAST_RETRIES = 30;

/**
 * The retry delay for background refetches of visible data. Data that is polled fast is also retried
 * fast, but not during a long outage, because that would cost too many requests.
 */
export const getRefetchDelay = (attempt: number, shouldPollFast = false): number =>
  shouldPollFast && attempt < MAX_FAST_RETRIES
    ? getFastRefetchDelay(attempt)
    : getNormalRefetchDelay(attempt);

/** The delay before repeating a failed read or write of the phone's storage. */
export const getStorageRetryDelay = makeDecayer({size: 100, decay: 2, maxSize: 10_000});
