import {DateTime} from 'luxon';
import {clientTimeNow} from './clock';

const UNITS = ['year', 'month', 'day', 'hour', 'minute', 'second', 'millisecond'];

/**
 * Reads a date from fields such as `{year, month, day}`. In birth dates, the day is called `date`.
 */
function parseDateFields(record: Record<string, unknown>): DateTime {
  const fields: Record<string, unknown> = {day: record.date, ...record};
  const givenUnits = UNITS.filter(unit => (fields[unit] ?? '') !== '');
  const numbers = Object.fromEntries(givenUnits.map(unit => [unit, Number(fields[unit])]));
  return Object.values(numbers).every(Number.isFinite)
    ? DateTime.fromObject(numbers)
    : DateTime.invalid('unreadable field');
}

/**
 * Converts a value to a date in the device's time zone. Numbers are epoch milliseconds. An
 * unreadable string becomes an invalid date, and undefined becomes the current time.
 */
export function parseDate(value?: unknown): DateTime {
  if (DateTime.isDateTime(value)) return value;
  if (value instanceof Date) return DateTime.fromJSDate(value);
  if (typeof value === 'object' && value !== null)
    return parseDateFields(value as Record<string, unknown>);
  if (typeof value === 'number') return DateTime.fromMillis(value);
  if (typeof value !== 'string') return DateTime.fromMillis(clientTimeNow());
  const date = DateTime.fromISO(value);
  return date.isValid ? date : DateTime.fromJSDate(new Date(value));
}

/** Returns whole seconds since the epoch. */
export const unixTimestamp = (value?: unknown): number => parseDate(value).toUnixInteger();

/** Formats a date with a Luxon pattern such as "MMM d, yyyy". */
export function format(value: unknown, pattern: string): string {
  const date = parseDate(value);
  // Only look up the time zone's name if needed, because that takes 50 times as long as the rest.
  if (!pattern.includes('ZZZZ')) return date.toFormat(pattern);
  const name = date.offsetNameShort;
  // iPhones shorten a name such as "GMT+1" to "GMT", so add the offset.
  const isCut = date.offset !== 0 && name === 'GMT';
  return date.toFormat(pattern.replace('ZZZZ', isCut ? "'GMT'Z" : `'${name}'`));
}

export interface CalendarPatterns {
  sameDay?: string;
  lastDay?: string;
  lastWeek?: string;
  nextDay?: string;
  nextWeek?: string;
  sameElse: string;
}

function choosePattern(days: number): keyof CalendarPatterns {
  if (days < -6 || days >= 7) return 'sameElse';
  if (days < -1) return 'lastWeek';
  if (days < 0) return 'lastDay';
  if (days < 1) return 'sameDay';
  return days < 2 ? 'nextDay' : 'nextWeek';
}

/** Formats a date with the pattern for its distance from today, such as `nextDay` for tomorrow. */
export function formatRelativeCalendar(date: DateTime, patterns: CalendarPatterns): string {
  const {days} = date.diff(parseDate().startOf('day'), 'days');
  return date.toFormat(patterns[choosePattern(days)] || patterns.sameElse);
}

let timezoneAbbreviation: string | undefined;

export function getCurrentTimezoneAbbreviation(): string {
  timezoneAbbreviation ??= format(undefined, 'ZZZZ');
  return timezoneAbbreviation;
}

export const getAbsoluteTimeDiffAsHours = (a: unknown, b: unknown): number =>
  Math.abs(parseDate(a).diff(parseDate(b), 'hours').hours);

/** Whether a period lies within a limit. If `isStrict` is false, a partial overlap is enough. */
export function isPeriodWithinLimit(
  periodStart: DateTime,
  periodEnd: DateTime | undefined,
  limitStart: DateTime,
  limitEnd: DateTime,
  isStrict?: boolean,
): boolean {
  const end = periodEnd ?? periodStart;
  const isInLimit = (moment: DateTime) => limitStart <= moment && moment < limitEnd;
  if (isStrict) return isInLimit(periodStart) && isInLimit(end);
  return (
    isInLimit(periodStart) || isInLimit(end) || (periodStart <= limitStart && limitStart < end)
  );
}
