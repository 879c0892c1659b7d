import {clientTimeNow} from './clock';

/** A time as servers write it: a date, a text of one, milliseconds, or seconds. */
export type ServerTime = number | string | Date;

/** A number far below the present one in milliseconds must be one in seconds. */
export function toMilliseconds(time: unknown): number {
  if (typeof time === 'number') return time < clientTimeNow() / 100 ? time * 1000 : time;
  return typeof time === 'string' || time instanceof Date ? new Date(time).getTime() : 0;
}

/** What lies within a second of now is now: clocks are never in step to the millisecond. */
export function snapToNow(ms: number): number {
  const now = clientTimeNow();
  return Math.abs(now - ms) <= 1000 ? now : ms;
}

/** Moves a time from the clock that shows `reference` now to the device's clock. */
export const addServerOffset = (reference: number, time: ServerTime): number =>
  snapToNow(toMilliseconds(time) + clientTimeNow() - reference);

export const getServerTimeDiff = (a: number, b: number): number => b - a;
