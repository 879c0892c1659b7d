/*
 * Checks the parsing, comparing and formatting of times against a fake clock that is set to the
 * same moment before each test. Expected values are therefore exact, including the cases one
 * millisecond or one minute beside a limit. Local dates are built from their parts, so that they
 * don't depend on the time zone of the machine.
 */
import {DateTime} from 'luxon';
import {
  isInFuture,
  isInLessThanADay,
  isInPast,
  isOlderThanToday,
  isSameHour,
  isToday,
  timeLeft,
} from './comparisons';
import {formatRelativeCalendar, isPeriodWithinLimit, parseDate} from './dates';
import {formatTime, TimeDuration} from './durations';
import {addServerOffset} from './serverOffset';

/**
 * Months count from 0 in `Date` but from 1 in Luxon, so this is March 14, like
 * `DateTime.local(2026, 3, 14)` below.
 */
const NOW = new Date(2026, 2, 14, 15, 30).getTime();
const HOUR = 3_600_000;

beforeEach(() => jest.useFakeTimers({now: NOW}));

test('parseDate reads strings, numbers, dates and fields', () => {
  const instant = Date.UTC(2026, 0, 5, 10, 0);
  expect(parseDate('2026-01-05T12:00:00+02:00').toMillis()).toBe(instant);
  // This isn't an ISO string, so it covers the fallback to the `Date` constructor.
  expect(parseDate('Mon, 05 Jan 2026 10:00:00 GMT').toMillis()).toBe(instant);
  expect(parseDate(new Date(instant)).toMillis()).toBe(instant);
  expect(parseDate(1700).toMillis()).toBe(1700);
  // The missing day becomes the first of the month.
  expect(parseDate({year: 2026, month: 3}).toMillis()).toBe(new Date(2026, 2, 1).getTime());
  for (const nothing of [undefined, null, true]) expect(parseDate(nothing).toMillis()).toBe(NOW);
  expect(parseDate('soon').isValid).toBe(false);
});

// The limits are in days: -145 hours are just over six days back and get "else", while exactly 48
// hours are two days and already count as "nextWeek".
test.each([
  [-6 * 24 - 1, 'else'],
  [-30, 'lastWeek'],
  [-1 / 60, 'lastDay'],
  [0, 'sameDay'],
  [23.9, 'sameDay'],
  [24, 'nextDay'],
  [48, 'nextWeek'],
  [7 * 24, 'else'],
])(
  'formatRelativeCalendar formats %d hours after the start of today as "%s"',
  (hours, expected) => {
    const names = ['sameDay', 'lastDay', 'lastWeek', 'nextDay', 'nextWeek'];
    // The inner quotes make Luxon print the name literally instead of reading its letters as date
    // tokens.
    const patterns = Object.fromEntries(names.map(name => [name, `'${name}'`]));
    const date = DateTime.local(2026, 3, 14).plus({minutes: hours * 60});
    expect(formatRelativeCalendar(date, {...patterns, sameElse: "'else'"})).toBe(expected);
    // Without a pattern for the chosen distance, `sameElse` is used.
    expect(formatRelativeCalendar(date, {sameElse: "'else'"})).toBe('else');
  },
);

test('compares times with the current time and the local day', () => {
  expect([isInPast(NOW), isInFuture(NOW), isInPast(NOW - 1)]).toEqual([false, true, true]);
  expect([timeLeft(NOW - HOUR), timeLeft(new Date(NOW + HOUR))]).toEqual([0, HOUR]);
  expect([isInLessThanADay(NOW - HOUR), isInLessThanADay(NOW + 25 * HOUR)]).toEqual([true, false]);
  const midnight = new Date(2026, 2, 14).getTime();
  expect([isToday(midnight), isOlderThanToday(midnight)]).toEqual([true, false]);
  expect([isToday(midnight - 1), isOlderThanToday(midnight - 1)]).toEqual([false, true]);
  // From 15:30, a third of an hour leads to 15:50, but half an hour leads to 16:00, which is the
  // next hour.
  expect([isSameHour(NOW, NOW + HOUR / 3), isSameHour(NOW, NOW + HOUR / 2)]).toEqual([true, false]);
});

test('isPeriodWithinLimit requires the whole period only if it is strict', () => {
  const [one, two, three, four] = [1, 2, 3, 4].map(day => DateTime.local(2026, 3, day)) as [
    DateTime,
    DateTime,
    DateTime,
    DateTime,
  ];
  expect(isPeriodWithinLimit(one, three, two, four)).toBe(true);
  expect(isPeriodWithinLimit(one, three, two, four, true)).toBe(false);
  // Neither end lies within the limit here, because the period surrounds it. Only the last
  // condition of the loose check finds this overlap.
  expect(isPeriodWithinLimit(one, four, two, three)).toBe(true);
  // The limit's end is exclusive, so a period that ends exactly there isn't strictly inside.
  expect(isPeriodWithinLimit(two, three, one, three, true)).toBe(false);
  // A period without an end is treated as a single moment.
  expect(isPeriodWithinLimit(two, undefined, one, three, true)).toBe(true);
});

test('durations are split into whole units and formatted with two digits', () => {
  // The last 1999 ms are rounded down to one second.
  const duration = new TimeDuration(24 * HOUR + HOUR + 60_000 + 1999);
  expect(duration).toMatchObject({days: 1, hours: 1, minutes: 1});
  expect(duration.getSeconds()).toBe(1);
  expect([formatTime(2, 5), formatTime(1, 5), formatTime(0, 45, true)]).toEqual([
    '02:05',
    '65s',
    '45',
  ]);
});

test("addServerOffset converts a time to the device's clock and rounds it to now within a second", () => {
  const serverNow = NOW + 60_000;
  // The converted time is NOW + 1000, which is just close enough to become NOW. One more
  // millisecond keeps its value.
  expect(addServerOffset(serverNow, serverNow + 1000)).toBe(NOW);
  expect(addServerOffset(serverNow, serverNow + 1001)).toBe(NOW + 1001);
  // This number is small enough to be read as seconds, so it is multiplied by 1000 before the
  // conversion.
  expect(addServerOffset(serverNow, serverNow / 1000 + 30)).toBe(NOW + 30_000);
});

test('parseDate reads birth dates and returns an invalid date for unreadable fields', () => {
  expect(parseDate({year: '1999', month: '04', date: '23'}).toISODate()).toBe('1999-04-23');
  expect(parseDate({year: 'long ago'}).isValid).toBe(false);
});
