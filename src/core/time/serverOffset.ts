import {clientTimeNow} from './clock';

/** A time from a server: a date, a string, or a number of seconds or milliseconds. */
export type ServerTime = number | string | Date;

/** Converts a server's time to epoch milliseconds. Small numbers are treated as seconds. */
export function toMilliseconds(time: unknown): number {
  if (typeof time === 'number') return time < clientTimeNow() / 100 ? time * 1000 : time;
  return typeof time === 'string' || time instanceof Date ? new Date(time).getTime() : 0;
}

/**
 * Replaces a time with the current time if they differ by one second or less, because the clocks of
 * the server and the device always differ a little.
 */
export function snapToNow(ms: number): number {
  const now = clientTimeNow();
  return Math.abs(now - ms) <= 1000 ? now : ms;
}

/** Converts a server's time to the device's clock. `reference` is the server's current time. */
export const addServerOffset = (reference: number, time: ServerTime): number =>
  snapToNow(toMilliseconds(time) + clientTimeNow() - reference);

export const getServerTimeDiff = (a: number, b: number): number => b - a;
