/*
 * Answers questions about times by comparing them with the device's clock or with each other.
 * Inputs become epoch milliseconds first, and questions about a calendar day or hour then go
 * through Luxon in the local time zone. Nothing is stored between calls, so an answer can change
 * as the clock moves on.
 */
import {DateTime} from 'luxon';
import {clientTimeNow} from './clock';
import {parseDate} from './dates';
import {IN_MILLISECONDS} from './units';

/** Any value that the `Date` constructor accepts. */
export type Time = number | string | Date;

/**
 * An unreadable string gives NaN, for which `<`, `<=` and `>` are false.
 */
const toEpochMs = (time: Time): number => new Date(time).getTime();
const toLocalDateTime = (time: Time): DateTime => DateTime.fromMillis(toEpochMs(time));

export const isInPast = (time: Time): boolean => toEpochMs(time) < clientTimeNow();
/** The current moment counts as the future. */
export const isInFuture = (time: Time): boolean => !isInPast(time);
/**
 * False for undefined, which `parseDate` turns into the current time, and for unreadable strings,
 * whose milliseconds are NaN.
 */
export const isDateInFuture = (value: unknown): boolean =>
  parseDate(value).toMillis() > clientTimeNow();

export const timeLeft = (time: Time): number => Math.max(toEpochMs(time) - clientTimeNow(), 0);
export const ensureNotInFuture = (ms: number): number => Math.min(ms, clientTimeNow());

/** Also true for all times in the past. */
export const isInLessThan = (ms: number, span: number): boolean => ms - clientTimeNow() <= span;
export const isInLessThanASecond = (ms: number) => isInLessThan(ms, IN_MILLISECONDS.ONE_SECOND);
export const isInLessThanAHour = (ms: number) => isInLessThan(ms, IN_MILLISECONDS.ONE_HOUR);
export const isInLessThanADay = (ms: number) => isInLessThan(ms, IN_MILLISECONDS.ONE_DAY);
export const isInLessThanAMonth = (ms: number) => isInLessThan(ms, IN_MILLISECONDS.ONE_MONTH);

/**
 * An undefined `now` also selects the default, which `isOlderThanToday` relies on when it passes
 * on its optional argument.
 */
export const getLastMidnight = (now = clientTimeNow()): number =>
  toLocalDateTime(now).startOf('day').toMillis();
/** Components should pass `now` from `useNow`, so that they rerender when the day changes. */
export const isOlderThanToday = (time: Time, now?: number): boolean =>
  toEpochMs(time) < getLastMidnight(now);
export const isSameDay = (a: Time, b: Time): boolean =>
  toLocalDateTime(a).hasSame(toLocalDateTime(b), 'day');
/**
 * The date must match too: 15:30 and 15:50 match, but not 15:30 and 16:00, or 15:30 on two days.
 */
export const isSameHour = (a: Time, b: Time): boolean =>
  toLocalDateTime(a).hasSame(toLocalDateTime(b), 'hour');
export const isToday = (time: Time): boolean => isSameDay(time, clientTimeNow());

/** Days are counted in UTC. */
export const getDaysSinceEpochFor = (time: Time): number =>
  Math.floor(toEpochMs(time) / IN_MILLISECONDS.ONE_DAY);
export const getDaysSinceEpoch = (): number => getDaysSinceEpochFor(clientTimeNow());
export const getHoursSinceEpochFor = (time: Time): number =>
  Math.floor(toEpochMs(time) / IN_MILLISECONDS.ONE_HOUR);
