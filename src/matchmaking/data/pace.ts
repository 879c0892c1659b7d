import {makeDecayer} from '#/core/time/backoff';

/** Well within the half minute that a found match waits. */
export const ASK_EVERY_MS = 5000;

export interface Situation {
  /** The player is in a queue or a check-in, where seconds count. */
  isWaiting: boolean;
  isPlaying: boolean;
  isInFront: boolean;
  isOnline: boolean;
  /** What is pushed arrives. Some networks let requests pass and never a realtime connection. */
  isHearing: boolean;
  /** How often in a row the list could not be had. */
  failures: number;
}

/**
 * A found match waits for half a minute: two calls that hang must leave time to accept. On a slow
 * network every answer takes long, so the next call is given more.
 */
export const urgentTimeout = (failures: number): number | undefined => [5000, 10_000][failures];

const backOff = makeDecayer({size: 1000, decay: 2, maxSize: 60_000});

/**
 * How long after the last answer the player's matches or queues are asked for again; never while
 * there is no reason to. `luck`, from 0 to 1, keeps many phones from asking at the same moment.
 */
export function choosePause(situation: Situation, luck: number): number {
  const {isWaiting, isPlaying, isInFront, isOnline, isHearing, failures} = situation;
  const isUrgent = isWaiting && isInFront;
  const spread = (ms: number) => ms * (0.9 + luck * 0.2);
  const calm = 30_000 * (1 + luck);

  if (!isOnline) return Number.POSITIVE_INFINITY;
  if (failures > 0) {
    if (!isInFront) return calm;
    return Math.min(spread(backOff(failures - 1)), isUrgent ? spread(2 * ASK_EVERY_MS) : calm);
  }
  // A tournament's next match begins for players who wait in no queue.
  if (isHearing || !(isInFront || isWaiting || isPlaying)) return Number.POSITIVE_INFINITY;
  return isUrgent ? spread(ASK_EVERY_MS) : calm;
}
