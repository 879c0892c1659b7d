import {makeDecayer} from '#/core/time/backoff';

/** Players have only 30 seconds to accept a found match, so the app must poll often. */
export const POLL_INTERVAL_MS = 5000;

export interface PollConditions {
  /**
   * Whether the player is in a queue or has to accept a match. The app must then poll more often.
   */
  isWaitingForMatch: boolean;
  isInLiveMatch: boolean;
  isInForeground: boolean;
  isOnline: boolean;
  /** Whether realtime events can arrive. Otherwise, the app has to poll. */
  isRealtimeConnected: boolean;
  /** How many requests for the player's matches or queues have failed in a row. */
  failureCount: number;
}

/**
 * Returns a short timeout for the first two attempts, because a request might hang and players have
 * only 30 seconds to accept a found match. The second timeout is longer in case the network is
 * slow. Later attempts use the default timeout.
 */
export const getUrgentTimeout = (failureCount: number): number | undefined =>
  [5000, 10_000][failureCount];

/** Starts with 1 second and doubles with each failure, up to 1 minute. */
const getRetryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 60_000});

/**
 * Returns the time in milliseconds until the next refetch of the player's matches or queues. If
 * polling isn't needed, returns `Infinity`. `random` (0 to 1) spreads the requests of many phones
 * over time.
 */
export function getPollDelay(conditions: PollConditions, random: number): number {
  const {
    isWaitingForMatch,
    isInLiveMatch,
    isInForeground,
    isOnline,
    isRealtimeConnected,
    failureCount,
  } = conditions;
  const isUrgent = isWaitingForMatch && isInForeground;
  const addJitter = (ms: number) => ms * (0.9 + random * 0.2);
  const slowDelay = 30_000 * (1 + random);

  if (!isOnline) return Number.POSITIVE_INFINITY;
  if (failureCount > 0) {
    if (!isInForeground) return slowDelay;
    const retryDelay = addJitter(getRetryDelay(failureCount - 1));
    const maxRetryDelay = isUrgent ? addJitter(2 * POLL_INTERVAL_MS) : slowDelay;
    return Math.min(retryDelay, maxRetryDelay);
  }
  // Poll even if the player isn't in a queue, because tournament matches start without a queue.
  const hasReasonToPoll = isInForeground || isWaitingForMatch || isInLiveMatch;
  if (isRealtimeConnected || !hasReasonToPoll) return Number.POSITIVE_INFINITY;
  return isUrgent ? addJitter(POLL_INTERVAL_MS) : slowDelay;
}
