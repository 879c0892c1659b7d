/*
 * Checks the texts of `formatStartDate` against a fixed `NOW`, Wednesday, 10 March 2027 at 14:00
 * UTC, so the results don't depend on the clock. The table covers the statuses and the limits
 * between relative texts and full dates, and two further tests cover daylight saving time and the
 * locale.
 */
import {DateTime} from 'luxon';
import {createIntl} from 'react-intl';
import {enMessages} from '#/l10n/catalogs';
import {formatStartDate} from './startDate';

const intl = createIntl({locale: 'en', messages: enMessages});
const at = (iso: string, zone = 'UTC') => DateTime.fromISO(iso, {zone});
const NOW = at('2027-03-10T14:00');

// Several rows sit right beside a limit. A start at 14:01 the next day is a minute too late for
// "Tomorrow". For started tournaments, 40 minutes round to 1 hour, but 20 minutes round to 0 hours
// and are shown as minutes.
test.each([
  ['join', '2027-03-11T14:01', 'Thursday, 11 March 2027 at 14:01 UTC'],
  ['join', '2027-03-11T09:00', 'Tomorrow, 09:00 UTC'],
  ['join', '2027-03-10T17:10', 'In about 3 hours, 17:10 UTC'],
  ['scheduling', '2027-03-10T15:30', 'In 90 minutes, 15:30 UTC'],
  ['join', '2027-03-10T13:59:30', 'In 0 minute, 13:59 UTC'],
  ['join', '2027-03-10T13:55', 'Wednesday, 10 March 2027 at 13:55 UTC'],
  ['started', '2027-03-08T14:00', 'Started Monday, 8 March 2027 at 14:00 UTC'],
  ['started', '2027-03-09T20:00', 'Started yesterday, 20:00 UTC'],
  ['started', '2027-03-10T11:00', 'Started about 3 hours ago, 11:00 UTC'],
  ['started', '2027-03-10T13:20', 'Started about 1 hour ago, 13:20 UTC'],
  ['started', '2027-03-10T13:40', 'Started 20 minutes ago, 13:40 UTC'],
  ['started', '2027-03-10T18:00', 'Wednesday, 10 March 2027 at 18:00 UTC'],
  ['paid', '2026-12-31T20:00', 'Finished Thu 31 Dec 2026'],
  ['finished', '2027-03-09T12:00', 'Finished Tue 9 Mar'],
  ['finished', '2027-03-09T20:00', 'Finished yesterday'],
  ['finished', '2027-03-10T12:00', 'Finished 2 hours ago'],
  ['finished', '2027-03-10T13:59:30', 'Finished 1 minute ago'],
  ['cancelled', '2027-03-10T15:00', 'Wednesday, 10 March 2027 at 15:00 UTC'],
  [undefined, '2027-03-10T15:00', 'Wednesday, 10 March 2027 at 15:00 UTC'],
])('shows a tournament with the status %s and the start %s as "%s"', (status, iso, text) => {
  expect(formatStartDate({time: at(iso).toMillis(), status}, NOW, intl)).toBe(text);
});

test('shows "Tomorrow" for the next day even if daylight saving time ends in between', () => {
  const now = at('2027-10-30T14:00', 'Europe/Berlin');
  // The clocks go back an hour that night, so 24.5 hours after 14:00 is 13:30 the next day.
  const time = now.plus({hours: 24, minutes: 30}).toMillis();
  expect(formatStartDate({time, status: 'join'}, now, intl)).toMatch(/^Tomorrow, 13:30/);
});

test('formats the date in the given locale', () => {
  expect(formatStartDate({time: NOW.toMillis(), locale: 'de'}, NOW, intl)).toMatch(
    /^Mittwoch, 10\. März 2027/,
  );
});
