/*
 * Checks the emoji search, the regular expression that finds an alias at the start of a text, and
 * the complete set of aliases, all against the real emoji sections.
 */
import {emojiRegExp, REACTION_EMOJIS, searchEmojiByAlias} from './emojiLookups';
import {EMOJI_SECTIONS} from './emojiSets';

// The search drops the first colon and needs a match after an alias's first character. So ":"
// finds nothing, and "::" finds only the entry with ">:(", where the colon comes second.
test.each([
  [':', []],
  [':JOY', [':joy:']],
  [':heart', [':heart_eyes:', ':heart:']],
  ['::', [':frowning_face:']],
])('finds the emoji for the query %s', (query, texts) => {
  expect(searchEmojiByAlias(query).map(({text}) => text)).toEqual(texts);
});

// The regular expression is case-sensitive, so ":d" isn't ":D". ":@@" must win over the shorter
// ":@", and a letter, digit or underscore directly after an alias such as ":D" or ":@" blocks the
// match.
test.each([
  [':@@ ', ':@@'],
  [':pray:', ':pray:'],
  ['>:(', '>:('],
  ['a :)', undefined],
  [':d', undefined],
  [':D!', ':D'],
  [':Dust2', undefined],
  [':Дом', undefined],
  [':P1', undefined],
  [':@ann', undefined],
  [':@_ann_', undefined],
  ['<3 you', '<3'],
  ['<30 ms', undefined],
])('the text %s starts with the alias %s', (text, alias) => {
  expect(emojiRegExp.exec(text)?.[1]).toBe(alias);
});

// The aliases must not change, because the platform stores them and other clients send them.
test('keeps the aliases of all emoji', () => {
  const codes = EMOJI_SECTIONS.map(({title, emoji}) => [
    title,
    ...emoji.map(({alias, text}) => [text, ...alias.filter(other => other !== text)].join(' ')),
  ]);
  expect(codes).toEqual([
    [
      'General',
      ':grinning_face: :grinning_face_with_big_eyes: :D',
      ':joy: :face_with_tears_of_joy:',
      ':winking_face: ;)',
      ':sunglasses: :smiling_face_with_sunglasses:',
      ':heart_eyes: :smiling_face_with_heart_eyes:',
      ':slightly_smiling_face: :)',
      ':face_with_tongue: :p :P',
      ':frowning_face: >:( :(',
      ":crying_face: :'(",
      ':angry_face: :@',
      ':wave:',
      ':ok_hand:',
      ':thumbs_up:',
      ':thumbs_down:',
      ':tilted: :@@',
      ':pray: :folded_hands:',
      ':heart: :red_heart: <3',
      ':lit: :fire:',
      ':1337: :hundred_points: :hundred: :100:',
      ':salt:',
      ':yellow_card:',
      ':red_card:',
      ':unquenza:',
      ':quenza:',
      ':popcorn:',
      ':gg:',
      ':ez:',
    ],
    [
      'ZELVAN',
      ':woot:',
      ':cool_orsik:',
      ':belto:',
      ':orsik:',
      ':mipsa:',
      ':dadada:',
      ':noob:',
      ':smurf:',
      ':cpt:',
    ],
    ['Vantrel', ':vantrel_happy:', ':vantrel_meh:', ':vantrel_crying:', ':vantrel_angry:'],
  ]);
  // "<3" is an alias but no entry's `text`. "constructor" would find an inherited property if the
  // lookup had a prototype.
  expect([REACTION_EMOJIS['<3'], REACTION_EMOJIS.constructor]).toEqual([undefined, undefined]);
});
