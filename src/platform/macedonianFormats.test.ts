/*
 * Installs the Macedonian formats into the global `Intl`, then checks them through luxon and
 * react-intl, which look up their formatters there. German output and a call without a locale show
 * that everything else still reaches the original constructors.
 */
import {DateTime} from 'luxon';
import {createIntl} from 'react-intl';
import {addMacedonianFormats} from './macedonianFormats';

test('adds Macedonian dates, relative times and numbers, and keeps those of other languages', () => {
  addMacedonianFormats();
  const end = DateTime.fromISO('2027-05-01T00:30', {zone: 'Asia/Tokyo'});
  // `Intl` may put no-break spaces between the parts, so all white space becomes plain spaces
  // before the comparison.
  const formatIn = (locale: string, options: Intl.DateTimeFormatOptions) =>
    end.toLocaleString(options, {locale, numberingSystem: 'latn'}).replace(/\s/g, ' ');
  const time = {hour: '2-digit', minute: '2-digit', hourCycle: 'h23'} as const;
  expect([
    formatIn('mk', {weekday: 'short', day: 'numeric', month: 'short', year: 'numeric', ...time}),
    formatIn('mk', {weekday: 'long', day: 'numeric', month: 'long', ...time}),
    formatIn('mk', {...time, timeZoneName: 'short'}),
    formatIn('de', {month: 'long'}),
  ]).toEqual(['саб., 1 мај 2027 г., во 00:30', 'сабота, 1 мај во 00:30', '00:30 GMT+9', 'Mai']);

  // Macedonian uses the singular for 21 too, because it ends in 1 but not in 11. Subtracting -1
  // days gives a later date, hence "за".
  const ages = [{minutes: 21}, {hours: 2}, {days: -1}, {years: 1200}];
  expect(ages.map(age => end.minus(age).toRelative({base: end, locale: 'mk'}))).toEqual([
    'пред 21 минута',
    'пред 2 часа',
    'за 1 ден',
    'пред 1.200 години',
  ]);

  // react-intl reports a locale that `supportedLocalesOf` doesn't list to `onError`, and would
  // then format in its default locale.
  const onError = jest.fn();
  expect(createIntl({locale: 'mk', onError}).formatNumber(1234.5)).toBe('1.234,5');
  expect(onError).not.toHaveBeenCalled();
  // Without `new` and without a locale, the call must still return a real formatter.
  expect(Intl.DateTimeFormat().resolvedOptions().timeZone).toBeTruthy();
});
