/*
 * Checks the pure helpers for keys, digits, lists, payloads, Base64 and text search, mostly with
 * tables of inputs and expected results. The tests share no state, so each can run alone. Many
 * rows are edge cases that fix the exact behavior, such as empty input, repeated ids or letters
 * with accents.
 */
import {decodeBase64, encodeBase64} from './base64';
import {createTextMatcher} from './createTextMatcher';
import {
  camelizeKeys,
  decamelize,
  decamelizeExcludingFields,
  decamelizeSelectedFields,
  getUpdateMask,
} from './keys';
import {addIds, removeIds} from './lists';
import {ensureArray, fastConcat, isEmptyObject, toQueryParams, trimObjectValues} from './payloads';
import {toLatinDigits} from './toLatinDigits';

// Each group of digits gets one underscore, but each capital gets its own. The conversion can't
// always be undone: `ID` becomes `_i_d`, which would turn into `_iD` in camel case. A leading
// underscore stays.
test.each([
  ['user_type', 'userType', 'user_type'],
  ['gameId', 'gameId', 'game_id'],
  ['csgo_skill_level', 'csgoSkillLevel', 'csgo_skill_level'],
  ['level10', 'level10', 'level_10'],
  ['level_10', 'level10', 'level_10'],
  ['abc123def', 'abc123def', 'abc_123def'],
  ['ABTest', 'ABTest', '_a_b_test'],
  ['ID', 'ID', '_i_d'],
  ['_id', '_id', '_id'],
  ['userIDs', 'userIDs', 'user_i_ds'],
])('converts the key %s to %s in camel case and to %s in snake case', (key, camel, snake) => {
  const at = new Date();
  // Nests the key in an array within an object to test the recursion. The date, the string
  // "user_type" and null are values, so they must stay unchanged.
  const nest = (name: string) => ({[name]: [{[name]: at}, 'user_type', null]});
  expect(camelizeKeys(nest(key))).toEqual(nest(camel));
  expect(decamelize(nest(key))).toEqual(nest(snake));
});

test.each([
  ['1990', '1990'],
  ['٠١٢٣٤٥٦٧٨٩', '0123456789'],
  ['۱۹۹۰', '1990'],
  ['१३ : ๗', '13 : 7'],
  ['１３', '13'],
  ['𝟗𝟘', '90'],
  ['٣x', '3x'],
])('toLatinDigits converts %s to %s', (typed, text) => {
  expect(toLatinDigits(typed)).toBe(text);
});

test('converts only some fields of a record', () => {
  const user = {userName: 'a', games: {csGo: 1}};
  expect(decamelizeExcludingFields(user, 'games')).toEqual({user_name: 'a'});
  // The strict comparison matters here: `toEqual` would also accept a result without the key
  // `no_such`.
  expect(decamelizeSelectedFields(user, 'userName', 'noSuch')).toStrictEqual({
    user_name: 'a',
    no_such: undefined,
  });
  for (const convert of [decamelizeExcludingFields, decamelizeSelectedFields]) {
    expect(convert(null, 'games')).toBeNull();
    expect(convert(undefined, 'games')).toBeUndefined();
  }
});

// Nested records add a path for each field, while an array is one changed field. `User_ID` is
// lowercased first and becomes `userId`, but `level_1` keeps its underscore, because no letter
// follows it. An empty record adds no path.
test.each([
  [{text: {en: 'a', de: 'b'}, order: 1}, 'text.en,text.de,order'],
  [{en_us: {camelCase: 1, User_ID: 2}, level_1: [3]}, 'enUs.camelCase,enUs.userId,level_1'],
  [{text: {}}, ''],
  [{}, ''],
])('the changes %j have the update mask "%s"', (changes, mask) => {
  expect(getUpdateMask(changes)).toBe(mask);
});

test('payloads', () => {
  expect(toQueryParams({'a b': "c&d='é'", n: 1})).toBe("a%20b=c%26d%3D'%C3%A9'&n=1");
  expect(toQueryParams({})).toBe('');
  expect(trimObjectValues({a: ' x ', b: ' '})).toEqual({a: 'x', b: ''});
  expect([undefined, null, [1], 1].map(value => ensureArray(value))).toEqual([
    [],
    [null],
    [1],
    [1],
  ]);
  const target = [0];
  // Passing this many items as arguments of a single `push` call can exceed the engine's limit.
  const many = Array.from({length: 300_000}, () => 1);
  expect(fastConcat(target, many)).toBe(target);
  expect(target).toHaveLength(300_001);
  expect([{}, [], {a: 1}].map(isEmptyObject)).toEqual([true, false, false]);
  expect(encodeBase64('client:secret?')).toBe('Y2xpZW50OnNlY3JldD8=');
  expect(decodeBase64(encodeBase64('Zoë'))).toBe('Zoë');
});

test('addIds and removeIds keep the order and avoid duplicates', () => {
  // The known id "a" keeps its place and isn't added again.
  expect(addIds(['b', 'a'], ['a', 'c'])).toEqual(['b', 'a', 'c']);
  expect(addIds(undefined, ['a'])).toEqual(['a']);
  expect(removeIds(['b', 'a', 'c'], ['a', 'x'])).toEqual(['b', 'c']);
});

test('helpers accept undefined and null', () => {
  expect(fastConcat([1], undefined)).toEqual([1]);
  expect(trimObjectValues(undefined)).toEqual({});
  expect(isEmptyObject(undefined)).toBe(false);
});

test.each([
  ['isvec', 'İsveç'],
  ['İTALYA', 'İtalya'],
  ['ırak', 'Irak'],
  [' cote ', 'Côte d’Ivoire'],
  ['duc', 'Đức'],
  ['wlochy', 'Włochy'],
  ['grossb', 'Großbritannien'],
  ['대한', '대한민국'],
  ['المانيا', 'ألمانيا'],
  ['الإمارات', 'الامارات'],
])('searching for %j finds %j', (typed, name) => {
  expect(createTextMatcher(typed)(name)).toBe(true);
  // The extra letter must prevent the match, which shows that the matcher doesn't simply accept
  // every name.
  expect(createTextMatcher(`${typed}x`)(name)).toBe(false);
});
