import {IN_MILLISECONDS} from './units';

const {ONE_DAY, ONE_HOUR, ONE_MINUTE, ONE_SECOND} = IN_MILLISECONDS;

/** What whole units leave of a time. */
const getRemainder = (ms: number, unit: number): number => ms - Math.floor(ms / unit) * unit;

/** A duration as a countdown shows it: whole units, each of what the larger ones leave. */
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

/** Two digits: 07, 12. */
export const precisionFix = (value: number): string => (value < 10 ? `0${value}` : String(value));

/** 01:05:09, or 05:09 for two parts. What has run out stands at zero. */
export const formatTimeParts = (...parts: number[]): string =>
  parts.map(part => precisionFix(Math.max(part, 0))).join(':');

/** 02:05 from two minutes on, below that the seconds alone: 65s. */
export function formatTime(minutes: number, seconds: number, hasNoUnit = false): string {
  if (minutes > 1) return `${precisionFix(minutes)}:${precisionFix(seconds)}`;
  return `${minutes * 60 + seconds}${hasNoUnit ? '' : 's'}`;
}

export const showTimerAfterMinute = (minutes: number): number => Math.max(minutes, 1);
export const showTimerAfterHour = (hours: number): string => (hours > 1 ? `${hours}h` : '');
