import {makeDecayer} from '#/core/time/backoff';

/** Well within the half minute that a found match waits. */
export const POLL_INTERVAL_MS = 5000;

export interface PollConditions {
  /** The player is in a queue or a check-in, where seconds count. */
  isWaitingForMatch: boolean;
  isInLiveMatch: boolean;
  isInForeground: boolean;
  isOnline: boolean;
  /** What is pushed arrives. Some networks let requests pass and never a realtime connection. */
  isRealtimeConnected: boolean;
  /** How often in a row the list could not be had. */
  failureCount: number;
}

/**
 * A found match waits for half a minute: two calls that hang must leave time to accept. On a slow
 * network every answer takes long, so the next call is given more.
 */
export const getUrgentTimeout = (failureCount: number): number | undefined =>
  [5000, 10_000][failureCount];

const getRetryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 60_000});

/**
 * How long after the last answer the player's matches or queues are asked for again; never while
 * there is no reason to. `random`, from 0 to 1, keeps many phones from asking at the same moment.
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
    return Math.min(
      addJitter(getRetryDelay(failureCount - 1)),
      isUrgent ? addJitter(2 * POLL_INTERVAL_MS) : slowDelay,
    );
  }
  // A tournament's next match begins for players who wait in no queue.
  if (isRealtimeConnected || !(isInForeground || isWaitingForMatch || isInLiveMatch))
    return Number.POSITIVE_INFINITY;
  return isUrgent ? addJitter(POLL_INTERVAL_MS) : slowDelay;
}
