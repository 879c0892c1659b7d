/*
 * Removes three `Intl` features, lets `initializeI18nHelpers` install them again, and compares the
 * results in five languages.
 */
import {DateTime} from 'luxon';
import {initializeI18nHelpers} from './intl';

test('adds missing plural rules and relative times in the languages of the app', () => {
  // Only features that are missing get installed, so without this step, the test could check the
  // built-in ones of the JavaScript engine.
  Object.assign(Intl, {Locale: undefined, PluralRules: undefined, RelativeTimeFormat: undefined});
  initializeI18nHelpers();

  // These numbers tell the rules apart: 22 is "few" in Russian, like 2, but "many" in Arabic.
  const formsOf = (locale: string) =>
    [1, 2, 5, 22].map(number => new Intl.PluralRules(locale).select(number)).join(' ');
  const ageIn = (locale: string) => DateTime.now().minus({hours: 3}).toRelative({locale});
  expect(['en', 'ru', 'ar', 'pt-br', 'tl'].map(locale => [formsOf(locale), ageIn(locale)])).toEqual(
    [
      ['one other other other', '3 hours ago'],
      ['one few many few', '3 часа назад'],
      ['one two few many', 'قبل 3 ساعات'],
      ['one other other other', 'há 3 horas'],
      ['one one one one', '3 oras ang nakalipas'],
    ],
  );
});
