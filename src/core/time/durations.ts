import {IN_MILLISECONDS} from './units';

const {ONE_DAY, ONE_HOUR, ONE_MINUTE, ONE_SECOND} = IN_MILLISECONDS;

const getRemainder = (ms: number, unit: number): number => ms - Math.floor(ms / unit) * unit;

/**
 * A duration that is split into days, hours, minutes and seconds for a countdown: 90 minutes are
 * one hour and 30 minutes.
 */
export class TimeDuration {
  readonly days: number;
  readonly hours: number;
  readonly minutes: number;

  constructor(readonly ms: number) {
    this.days = this.getDays();
    this.hours = this.getHours();
    this.minutes = this.getMinutes();
  }

  getDays(): number {
    return Math.floor(this.ms / ONE_DAY);
  }

  getHours(): number {
    return Math.floor(getRemainder(this.ms, ONE_DAY) / ONE_HOUR);
  }

  getMinutes(): number {
    return Math.floor(getRemainder(this.ms, ONE_HOUR) / ONE_MINUTE);
  }

  getSeconds(): number {
    return Math.floor(getRemainder(this.ms, ONE_MINUTE) / ONE_SECOND);
  }
}

/** Pads a number to two digits, such as "07". */
export const precisionFix = (value: number): string => (value < 10 ? `0${value}` : String(value));

/** Returns "01:05:09", or "05:09" for two parts. Negative parts are shown as zero. */
export const formatTimeParts = (...parts: number[]): string =>
  parts.map(part => precisionFix(Math.max(part, 0))).join(':');

/** Returns a time such as "02:05". Below two minutes, returns only seconds, such as "65s". */
export function formatTime(minutes: number, seconds: number, hasNoUnit = false): string {
  if (minutes > 1) return `${precisionFix(minutes)}:${precisionFix(seconds)}`;
  return `${minutes * 60 + seconds}${hasNoUnit ? '' : 's'}`;
}

/** Returns at least 1, so that a countdown never shows zero minutes. */
export const showTimerAfterMinute = (minutes: number): number => Math.max(minutes, 1);
/** Returns a text such as "2h", or an empty text for a single hour or less. */
export const showTimerAfterHour = (hours: number): string => (hours > 1 ? `${hours}h` : '');
