import {DateTime} from 'luxon';
import type {IntlShape} from 'react-intl';
import {isOlderThanToday} from '#/core/time/comparisons';
import {sharedMessages} from './sharedMessages';

/** The ways in which the app writes a date. */
export const DATE_PATTERNS = {
  /** 18:30 */
  time: 'HH:mm',
  /** 18:30 CET */
  zonedTime: 'HH:mm ZZZZ',
  /** 6:30 PM, as the language writes it */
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
  /** 05 Mar, 18:30 */
  shortDateAndTime: 'dd MMM, HH:mm',
  /** 05 Mar 2027, 18:30 */
  dateAndTime: 'dd MMM yyyy, HH:mm',
} as const;

/** Epoch milliseconds are read in the phone's zone; a date keeps its own. */
type Time = number | DateTime;

/** A view passes `useIntl().locale`, and is drawn again when the language changes. */
export function formatDate(
  time: Time,
  pattern: keyof typeof DATE_PATTERNS,
  locale: string,
): string {
  const date = typeof time === 'number' ? DateTime.fromMillis(time) : time;
  return date.setLocale(locale).toFormat(DATE_PATTERNS[pattern]);
}

/** The time of what happened today, the day of what is older. */
export const formatRecentTime = (time: number, locale: string): string =>
  formatDate(time, isOlderThanToday(time) ? 'shortDay' : 'shortTime', locale);

/** Friday, 5 March 2027 at 18:30 CET */
export function formatDateAt(time: Time, intl: IntlShape, locale = intl.locale): string {
  return intl.formatMessage(sharedMessages.dateAt, {
    dateDay: formatDate(time, 'longDay', locale),
    dateTime: formatDate(time, 'zonedTime', locale),
  });
}

/** What has just happened may seem to lie ahead: the platform's clock is not quite the phone's. */
export const ageOf = (time: number, now: number, locale: string) =>
  DateTime.fromMillis(Math.min(time, now - 1), {locale}).toRelative({
    base: DateTime.fromMillis(now),
  });
