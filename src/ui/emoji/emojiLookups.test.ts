import {emojiAliasMap, emojiRegExp, REACTION_EMOJIS, searchEmojiByAlias} from './emojiLookups';

test.each([
  [':', []],
  [':JOY', [':joy:']],
  [':heart', [':heart_eyes:', ':heart:']],
  ['::', [':frowning_face:']],
])('searching for %s', (query, texts) => {
  expect(searchEmojiByAlias(query).map(({text}) => text)).toEqual(texts);
});

test.each([
  [':@@ ', ':@@'],
  [':pray:', ':pray:'],
  ['>:(', '>:('],
  ['a :)', undefined],
  [':d', undefined],
])('%s begins with the alias %s', (text, alias) => {
  expect(emojiRegExp.exec(text)?.[1]).toBe(alias);
});

test('no alias stands twice, and a reaction has one code', () => {
  expect(emojiAliasMap.regExpKeys).toHaveLength(61);
  expect(Object.keys(REACTION_EMOJIS)).toHaveLength(40);
  expect([REACTION_EMOJIS['<3'], REACTION_EMOJIS.constructor]).toEqual([undefined, undefined]);
});
