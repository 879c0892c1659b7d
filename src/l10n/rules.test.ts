/*
 * Checks the rules for choosing a language, naming countries, shortening numbers and formatting
 * dates, mostly as tables of inputs and expected results. Several rows cover input that isn't
 * under the app's control, such as codes that match a property of all objects.
 */
import {DateTime} from 'luxon';
import {chooseLocale} from './chooseLocale';
import {countryList, getCountryTranslationKey} from './countryList';
import {countryCodeToName} from './countryNames';
import {formatDate} from './dateTexts';
import {sharedMessages} from './sharedMessages';
import {thousandSuffix} from './thousandSuffix';

// Each row has the end of the test's name, the account's language, the device's languages and the
// result. An account's language only needs a catalog, while a device's language must also be in
// `FULL_LIST`.
test.each([
  ['of the device', undefined, ['fr-CA', 'de-DE'], 'fr'],
  ['of the device, skipping unsupported ones', undefined, ['it-IT', 'pl'], 'pl'],
  ['of the device in any script', undefined, ['zh-Hans-CN'], 'zh'],
  ['of the device with an old code', undefined, ['in_ID'], 'id'],
  ['English if no language is supported', undefined, ['it-IT'], 'en'],
  ['of the account', 'de', ['fr-FR'], 'de'],
  ['of the account, even if the settings don’t offer it', 'pt-br', ['fr-FR'], 'pt-br'],
  ['English if the account’s language has no catalog', 'it', ['fr-FR'], 'en'],
  [
    'English if the account’s language is a property of all objects',
    'constructor',
    ['fr-FR'],
    'en',
  ],
])('chooses the language %s', (_, account, device, locale) => {
  expect(chooseLocale(account, device)).toBe(locale);
});

test('finds the names of countries by code, and none for unknown codes', () => {
  expect(['de', 'DE', 'AN', 'SS', 'constructor'].map(countryCodeToName)).toEqual([
    'Germany',
    'Germany',
    'Netherlands Antilles',
    undefined,
    undefined,
  ]);
  // Counts the texts whose key starts with "country_", so this number changes with the English
  // catalog.
  expect(countryList.LIST).toHaveLength(250);
  for (const {value, isoValue} of countryList.LIST) {
    expect(sharedMessages).toHaveProperty(getCountryTranslationKey(isoValue));
    expect(isoValue).toBe(value.toUpperCase());
  }
});

// Rounding down keeps 999,999 at "999K" instead of "1000K". There is no suffix above "M", and
// negative numbers are never shortened, because they are below 1000.
test.each([
  [999, 0, '999'],
  [1999, 0, '1K'],
  [1234, 1, '1.2K'],
  [999_999, 0, '999K'],
  [2_000_000_000, 0, '2000M'],
  [-5000, 0, '-5000'],
  ['1500', 0, '1K'],
  ['many', 0, '0'],
])('shortens %s with %i decimals to %s', (value, decimals, text) => {
  const {thousand, suffix} = thousandSuffix(value, decimals);
  expect(`${thousand}${suffix}`).toBe(text);
});

// English uses the pattern itself, the others `Intl`. The Arabic row also checks that the digits
// stay 0–9.
test.each([
  ['en', 'Mar 5, 2027'],
  ['de', '5. März 2027'],
  ['ja', '2027年3月5日'],
  ['ar', '5 مارس 2027'],
])('formats a date for the locale %s', (locale, text) => {
  expect(formatDate(DateTime.utc(2027, 3, 5), 'mediumDate', locale)).toBe(text);
});
