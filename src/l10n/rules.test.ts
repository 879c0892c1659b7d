import {DateTime} from 'luxon';
import {chooseLocale} from './chooseLocale';
import {countryList, getCountryTranslationKey} from './countryList';
import {countryCodeToName} from './countryNames';
import {formatDate} from './dateTexts';
import {sharedMessages} from './sharedMessages';
import {thousandSuffix} from './thousandSuffix';

test.each([
  ['the phone', undefined, ['fr-CA', 'de-DE'], 'fr'],
  ['the phone, past a language that is not offered', undefined, ['it-IT', 'pl'], 'pl'],
  ['the phone, whatever its script', undefined, ['zh-Hans-CN'], 'zh'],
  ['the phone, under an old code', undefined, ['in_ID'], 'id'],
  ['nobody', undefined, ['it-IT'], 'en'],
  ['the account', 'de', ['fr-FR'], 'de'],
  ['the account, though nobody is offered it', 'pt-br', ['fr-FR'], 'pt-br'],
  ['the account, without a catalog', 'it', ['fr-FR'], 'en'],
  ['the account, under a name that every object has', 'constructor', ['fr-FR'], 'en'],
])('the language is chosen by %s', (_, account, device, locale) => {
  expect(chooseLocale(account, device)).toBe(locale);
});

test('a country is named by its code, and a foreign code by nothing', () => {
  expect(['de', 'DE', 'AN', 'SS', 'constructor'].map(countryCodeToName)).toEqual([
    'Germany',
    'Germany',
    'Netherlands Antilles',
    undefined,
    undefined,
  ]);
  expect(countryList.LIST).toHaveLength(250);
  for (const {value, isoValue} of countryList.LIST) {
    expect(sharedMessages).toHaveProperty(getCountryTranslationKey(isoValue));
    expect(isoValue).toBe(value.toUpperCase());
  }
});

test.each([
  [999, 0, '999'],
  [1999, 0, '1K'],
  [1234, 1, '1.2K'],
  [999_999, 0, '999K'],
  [2_000_000_000, 0, '2000M'],
  [-5000, 0, '-5000'],
  ['1500', 0, '1K'],
  ['many', 0, '0'],
])('%s with %i decimals is %s', (value, decimals, text) => {
  const {thousand, suffix} = thousandSuffix(value, decimals);
  expect(`${thousand}${suffix}`).toBe(text);
});

test.each([
  ['en', 'Mar 5, 2027'],
  ['de', '5. März 2027'],
  ['ja', '2027年3月5日'],
  ['ar', '5 مارس 2027'],
])('a date is written as %s writes it', (locale, text) => {
  expect(formatDate(DateTime.utc(2027, 3, 5), 'mediumDate', locale)).toBe(text);
});
