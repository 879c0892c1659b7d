import {screen} from '@testing-library/react-native';
import type {ReactNode} from 'react';
import {pictureOfReaction} from '#/chat/screens/rows/Reactions';
import {makeParser} from '#/ui/richtext/engine';
import {makeTextRules} from '#/ui/richtext/textRules';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {MessageBody} from './MessageBody';
import {makeParseMessageBody, makePreviewParser} from './parsers';
import {makeMentionRule, ORDERS} from './rules';

const marked = (key: number, text: string) => <Text key={key}>{`[${text}]`}</Text>;
const parse = makeParseMessageBody({renderMention: ({key, text}) => marked(key, text)});

type Drawn = string | {type: string; props: Record<string, unknown>; children: Drawn[] | null};

/** What a view reads like, with its pictures in braces and its links in angles. */
function read(views: ReactNode): string {
  const write = (node: Drawn): string => {
    if (typeof node === 'string') return node;
    if (node.type === 'Image') return `{${node.props.accessibilityLabel}}`;
    const inside = node.children?.map(write).join('') ?? '';
    return node.props.accessibilityRole === 'link' ? `<${inside}>` : inside;
  };
  render(<Text>{views}</Text>);
  return write(screen.toJSON() as Drawn);
}

test.each([
  ['hi @ann, @bob and @', 'hi @ann, [@bob] and @'],
  [':joy: :nope: :) :constructor:', '{:joy:} :nope: :) :constructor:'],
  ['so :12_big_smile.png: :1a_b.png:', 'so {big_smile} :1a_b.png:'],
  ['blocked :7_wave.png:', 'blocked :7_wave.png:'],
  ['see https://a.test/x?a=1&b=2.', 'see <https://a.test/x?a=1&b=2>.'],
  [' \n ', ''],
])('the body %j reads %j', (body, expected) => {
  const state = {mentions: {'@bob': 'b'}, message: {emojiBlacklist: ['7']}};
  expect(read(parse(state, body))).toBe(expected);
});

test('a body made to hold its readers up is a few short texts', () => {
  render(<MessageBody text={'@ '.repeat(1500) + "'".repeat(150_000)} />);
  expect(JSON.stringify(screen.toJSON()).length).toBeLessThan(5000);
  expect(screen.getByText(/\.\.\.$/)).toBeOnTheScreen();
});

test('a preview is one line in which nothing can be pressed', () => {
  const preview = makePreviewParser()(undefined, '@ann look\n\nhttps://a.test :joy:');
  expect(read(preview)).toBe('@ann look https://a.test {:joy:}');
});

test('of known names the longest wins, whatever it is made of', () => {
  const names = [{name: 'Jun'}, {name: 'Juniper'}, {name: 'a(+*'}, {name: ''}];
  const mention = makeMentionRule(ORDERS.mention, names, ({name}, key) => marked(key, name));
  const post = makeParser({...makeTextRules(), mention})(undefined, '@Juniper @Jun, @a(+* @bob');
  expect(read(post)).toBe('[Juniper] [Jun], [a(+*] @bob');
});

test('a reaction is a whole code, and nothing after it', () => {
  expect(pictureOfReaction(':12_a.png:')).toBeDefined();
  expect(pictureOfReaction(':12_a.png:b')).toBeUndefined();
});
