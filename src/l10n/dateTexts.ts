import {DateTime} from 'luxon';
import type {IntlShape} from 'react-intl';
import {isOlderThanToday} from '#/core/time/comparisons';
import {format} from '#/core/time/dates';
import {DEFAULT_LOCALE} from './catalogs';
import {sharedMessages} from './sharedMessages';

/** The date formats for English. Other languages show the same fields in their own format. */
export const DATE_PATTERNS = {
  /** 18:30 */
  time: 'HH:mm',
  /** 18:30 CET */
  zonedTime: 'HH:mm ZZZZ',
  /** 6:30 PM */
  shortTime: 't',
  /** Mar 05 */
  shortDay: 'LLL dd',
  /** 5 Mar 18:30 CET */
  dateAndZonedTime: 'd MMM HH:mm ZZZZ',
  /** Fri 5 Mar */
  day: 'ccc d MMM',
  /** Fri 5 Mar 2027 */
  dayOfYear: 'ccc d MMM yyyy',
  /** Friday 05 March */
  weekdayAndDay: 'cccc dd LLLL',
  /** Friday, 5 March 2027 */
  longDay: 'cccc, d MMMM yyyy',
  /** Fri 5 Mar, 18:30 CET */
  dayAndTime: 'ccc d MMM, HH:mm ZZZZ',
  /** Fri 05 Mar, 18:30 CET */
  paddedDayAndTime: 'ccc dd MMM, HH:mm ZZZZ',
  /** Fri 05 Mar 2027, 18:30 CET */
  paddedDayOfYearAndTime: 'ccc dd LLL yyyy, HH:mm ZZZZ',
  /** 5 March 2027 */
  longDate: 'd MMMM yyyy',
  /** Mar 5, 2027 */
  mediumDate: 'MMM d, yyyy',
  /** 05 Mar, 18:30 */
  shortDateAndTime: 'dd MMM, HH:mm',
  /** 05 Mar 2027, 18:30 */
  dateAndTime: 'dd MMM yyyy, HH:mm',
} as const;

/** The `Intl` options for each part of a pattern in `DATE_PATTERNS`. */
const FIELDS: Record<string, Intl.DateTimeFormatOptions> = {
  ccc: {weekday: 'short'},
  cccc: {weekday: 'long'},
  d: {day: 'numeric'},
  dd: {day: 'numeric'},
  LLL: {month: 'short'},
  MMM: {month: 'short'},
  LLLL: {month: 'long'},
  MMMM: {month: 'long'},
  yyyy: {year: 'numeric'},
  HH: {hour: '2-digit', hourCycle: 'h23'},
  mm: {minute: '2-digit'},
  t: {hour: 'numeric', minute: '2-digit'},
  ZZZZ: {timeZoneName: 'short'},
};

/**
 * Makes all languages use the Gregorian calendar and the digits 0–9. By default, Thai dates use the
 * Buddhist calendar, and Arabic dates can use other digits.
 */
export const PLATFORM_CALENDAR = {outputCalendar: 'gregory', numberingSystem: 'latn'} as const;

/** Returns the fields of an English pattern. `Intl` puts them in the order of each language. */
const getFormatOptions = (pattern: string): Intl.DateTimeFormatOptions =>
  Object.assign({}, ...pattern.split(/\W+/).map(token => FIELDS[token]));

/**
 * Epoch milliseconds are shown in the device's time zone, and a `DateTime` in its own time zone.
 */
type Time = number | DateTime;

/** Components must pass `useIntl().locale`, so that they render again if the language changes. */
export function formatDate(
  time: Time,
  pattern: keyof typeof DATE_PATTERNS,
  locale: string,
): string {
  const date = typeof time === 'number' ? DateTime.fromMillis(time) : time;
  if (locale === DEFAULT_LOCALE) return format(date.setLocale(locale), DATE_PATTERNS[pattern]);
  return date.toLocaleString(getFormatOptions(DATE_PATTERNS[pattern]), {
    locale,
    ...PLATFORM_CALENDAR,
  });
}

/** Returns a time such as "6:30 PM" for today, or a date such as "Mar 05" for earlier days. */
export const formatRecentTime = (time: number, now: number, locale: string): string =>
  formatDate(time, isOlderThanToday(time, now) ? 'shortDay' : 'shortTime', locale);

/** For example "Friday, 5 March 2027 at 18:30 CET". */
export function formatLongDateTime(time: Time, intl: IntlShape, locale = intl.locale): string {
  return intl.formatMessage(sharedMessages.dateAt, {
    dateDay: formatDate(time, 'longDay', locale),
    dateTime: formatDate(time, 'zonedTime', locale),
  });
}

/** Returns "Today - 18:30" for today, or "Fri 05 Mar, 18:30 CET" for any other day. */
export function formatStartTime(
  time: DateTime,
  now: number,
  {formatMessage, locale}: IntlShape,
): string {
  return DateTime.fromMillis(now).hasSame(time, 'day')
    ? `${formatMessage(sharedMessages.today)} - ${formatDate(time, 'time', locale)}`
    : formatDate(time, 'paddedDayAndTime', locale);
}

/**
 * Returns a text such as "5 minutes ago". A time in the future is treated as the current time,
 * because the server's clock can be ahead of the device's.
 */
export const formatTimeAgo = (time: number, now: number, locale: string) =>
  DateTime.fromMillis(Math.min(time, now - 1), {locale}).toRelative({
    base: DateTime.fromMillis(now),
  });
