/*
 * Checks the real translation catalogs against fixed expectations. Plurals and ordinals are
 * formatted through react-intl, so both the message syntax and the language's plural rules are
 * tested. Platform terms are compared as raw catalog entries.
 */
import {createIntl} from 'react-intl';
import {getCatalog, type Locale} from './catalogs';
import {sharedMessages} from './sharedMessages';

/**
 * Creates a formatter without a React tree, using the same catalogs that `MessageProvider` passes
 * to its views.
 */
const createIntlFor = (locale: Locale) => createIntl({locale, messages: getCatalog(locale)});

// Each row lists the texts for 0, 1, 2, 5, 11, 21 and 101, separated by "|". The larger numbers
// matter because languages group them differently: Russian uses the form of 1 again for 21 and 101
// but not for 11, while Polish uses the form of 5 for all three.
test.each<[Locale, string]>([
  ['ar', '0 مباراة|مباراة واحدة|مباراتان|5 مباريات|11 مباراة|21 مباراة|101 مباراة'],
  ['fr', '0 match|1 match|2 matchs|5 matchs|11 matchs|21 matchs|101 matchs'],
  ['hr', '0 utakmica|1 utakmica|2 utakmice|5 utakmica|11 utakmica|21 utakmica|101 utakmica'],
  ['pl', '0 meczów|1 mecz|2 mecze|5 meczów|11 meczów|21 meczów|101 meczów'],
  ['ru', '0 матчей|1 матч|2 матча|5 матчей|11 матчей|21 матч|101 матч'],
])('uses the correct plural forms in %s', (locale, expected) => {
  const {formatMessage} = createIntlFor(locale);
  // The order must match the order in the expected strings, because the results are compared as
  // one joined text.
  const counts = [0, 1, 2, 5, 11, 21, 101].map(number =>
    formatMessage(sharedMessages.matchCount, {number}),
  );
  expect(counts.join('|')).toBe(expected);
});

test.each<[Locale, string[]]>([
  ['es', ['1º', '2º', '3º']],
  ['fr', ['1er', '2ème', '3ème']],
])('writes ordinal numbers in %s in the same way everywhere', (locale, expected) => {
  const {formatMessage} = createIntlFor(locale);
  // The three fixed messages and the general `ordinal` message are translated separately, so both
  // are checked against the same list. In French, for example, `1st` and `ordinal` with the value
  // 1 must both give "1er".
  const podium = (['1st', '2nd', '3rd'] as const).map(key => formatMessage(sharedMessages[key]));
  expect(podium).toEqual(expected);
  expect([1, 2, 3].map(value => formatMessage(sharedMessages.ordinal, {value}))).toEqual(expected);
});

// Only the listed terms are checked, so a row can name just the few that matter for its language.
test.each<[Locale, Record<string, string>]>([
  ['es', {antiCheat: 'Anti-Cheat'}],
  [
    'fi',
    {accept: 'Hyväksy', admin: 'Ylläpitäjä', antiCheat: 'Anti-Cheat', login: 'Kirjaudu sisään'},
  ],
  ['fr', {allTime: 'Toutes les saisons'}],
  [
    'hr',
    {
      accept: 'Prihvati',
      admin: 'Administrator',
      allMatches: 'Sve utakmice',
      antiCheat: 'Zaštita od varanja',
    },
  ],
  ['id', {'1st': 'Pertama', '2nd': 'Kedua', '3rd': 'Ketiga', admin: 'admin'}],
  ['ja', {'1st': '1位', aborted: '中止', addFriend: '友達を追加', full: '満員'}],
  [
    'ko',
    {
      accept: '수락',
      accountInformation: '계정 정보',
      addFriend: '친구 추가',
      acceptInvitation: '초대 수락',
    },
  ],
  [
    'mk',
    {
      accept: 'Прифати',
      allMatches: 'Сите натпревари',
      points: 'Поени',
      skillLevel: 'Ниво на вештини',
    },
  ],
  ['ms', {accountInformation: 'Maklumat Akaun', admin: 'admin', accept: 'Terima', delete: 'Padam'}],
  ['pt-br', {admin: 'Admin', skillLevel: 'Nível de habilidade', points: 'Pontos'}],
  ['sv', {'1st': '1:a', '2nd': '2:a', '3rd': '3:e', accountInformation: 'Kontoinformation'}],
  ['th', {'1st': 'อันดับที่ 1', account: 'บัญชี', upperBracket: 'สายบน', lowerBracket: 'สายล่าง'}],
  ['tl', {accept: 'I-accept', edit: 'I-edit', delete: 'I-delete', signUp: 'Mag-sign up'}],
  [
    'vi',
    {
      '1st': 'Vị trí thứ nhất',
      accountInformation: 'Thông tin Tài khoản',
      accept: 'Chấp nhận',
      leaderboard: 'Bảng xếp hạng',
    },
  ],
  [
    'zh',
    {addFriend: '添加朋友', acceptInvitation: '接受邀请', aborted: '已终止', allRounds: '所有轮次'},
  ],
])('%s uses the official terms of the platform', (locale, terms) => {
  // Reads the catalog directly, so a missing translation can't be hidden by a default message.
  const catalog = getCatalog(locale);
  // The table uses short keys, so `accept` is looked up as `packages.intl.accept`. A missing entry
  // becomes undefined and fails the comparison.
  const catalogTerms = Object.keys(terms).map(key => [key, catalog[`packages.intl.${key}`]]);
  // Comparing whole objects shows all wrong terms of a language in one failure.
  expect(Object.fromEntries(catalogTerms)).toEqual(terms);
});
