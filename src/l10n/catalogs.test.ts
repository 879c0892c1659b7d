import {createIntl} from 'react-intl';
import {catalogOf, type Locale} from './catalogs';
import {sharedMessages} from './sharedMessages';

const speaking = (locale: Locale) => createIntl({locale, messages: catalogOf(locale)});

test.each<[Locale, string]>([
  ['ar', '0 مباراة|مباراة واحدة|مباراتان|5 مباريات|11 مباراة|21 مباراة|101 مباراة'],
  ['fr', '0 match|1 match|2 matchs|5 matchs|11 matchs|21 matchs|101 matchs'],
  ['hr', '0 utakmica|1 utakmica|2 utakmice|5 utakmica|11 utakmica|21 utakmica|101 utakmica'],
  ['pl', '0 meczów|1 mecz|2 mecze|5 meczów|11 meczów|21 meczów|101 meczów'],
  ['ru', '0 матчей|1 матч|2 матча|5 матчей|11 матчей|21 матч|101 матч'],
])('counts are grammatical in %s', (locale, expected) => {
  const {formatMessage} = speaking(locale);
  const counts = [0, 1, 2, 5, 11, 21, 101].map(number =>
    formatMessage(sharedMessages.matchCount, {number}),
  );
  expect(counts.join('|')).toBe(expected);
});

test.each<[Locale, string[]]>([
  ['es', ['1º', '2º', '3º']],
  ['fr', ['1er', '2ème', '3ème']],
])('a place reads the same on the podium and in a table in %s', (locale, expected) => {
  const {formatMessage} = speaking(locale);
  const podium = (['1st', '2nd', '3rd'] as const).map(key => formatMessage(sharedMessages[key]));
  expect(podium).toEqual(expected);
  expect([1, 2, 3].map(value => formatMessage(sharedMessages.ordinal, {value}))).toEqual(expected);
});
