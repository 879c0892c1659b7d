/*
 * Tests how message text turns into views: mentions, emoji, links, previews and reactions. Most
 * tests render parsed text and flatten the resulting tree to a marked-up string, so that one
 * comparison covers both the text and the kind of view. Others render whole components and count
 * views, because a hostile or careless message must not create an unlimited number of them.
 */
import {screen} from '@testing-library/react-native';
import type {ReactNode} from 'react';
import {getReactionImage, Reactions} from '#/chat/screens/rows/Reactions';
import {makeParser} from '#/ui/richtext/parser';
import {makeTextRules} from '#/ui/richtext/textRules';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {renderInApp} from '../../../../tests/renderInApp';
import {MessageBody} from './MessageBody';
import {makeParseMessageBody, makePreviewParser} from './parsers';
import {makeMentionRule, RULE_ORDERS} from './rules';

/**
 * Puts rendered mentions in square brackets, which tells them apart from an "@" word that stayed
 * plain text.
 */
const renderMarked = (key: number, text: string) => <Text key={key}>{`[${text}]`}</Text>;
const parse = makeParseMessageBody({renderMention: ({key, text}) => renderMarked(key, text)});

type RenderedNode =
  string | {type: string; props: Record<string, unknown>; children: RenderedNode[] | null};

/** Returns the visible text of views, with images in braces and links in angle brackets. */
function getVisibleText(views: ReactNode): string {
  // Walks the tree depth first. An image ends the walk with its label, and a node without children
  // gives an empty string.
  const write = (node: RenderedNode): string => {
    if (typeof node === 'string') return node;
    if (node.type === 'Image') return `{${node.props.accessibilityLabel}}`;
    const inside = node.children?.map(write).join('') ?? '';
    return node.props.accessibilityRole === 'link' ? `<${inside}>` : inside;
  };
  render(<Text>{views}</Text>);
  return write(screen.toJSON() as RenderedNode);
}

test.each([
  ['hi @ann, @bob and @', 'hi @ann, [@bob] and @'],
  [':joy: :nope: :) :constructor:', '{joy} :nope: :) :constructor:'],
  ['so :12_big_smile.png: :1a_b.png:', 'so {big smile} :1a_b.png:'],
  ['blocked :7_wave.png:', 'blocked :7_wave.png:'],
  ['see https://a.test/x?a=1&b=2.', 'see <https://a.test/x?a=1&b=2>.'],
  [' \n ', ''],
])('renders the body %j as %j', (body, expected) => {
  // The product id 7 is excluded, so ":7_wave.png:" stays text while ":12_big_smile.png:" becomes
  // an image.
  const state = {mentions: {'@bob': 'b'}, message: {emojiBlacklist: ['7']}};
  expect(getVisibleText(parse(state, body))).toBe(expected);
});

test('keeps text between colons if it is not an emoji', () => {
  // ":30-21:" and ":b:" look like codes but are unknown. They must not use up the colon that
  // starts ":joy:".
  renderInApp(<MessageBody text="scrim 20:30-21:30 :: a:b:joy:" />);
  expect(screen.getByText('scrim 20:30-21:30 :: a:b').props.children).toBe(
    'scrim 20:30-21:30 :: a:b',
  );
  expect(screen.getByLabelText('joy')).toBeOnTheScreen();
});

test.each([
  ['emoji', ':ez:'.repeat(500)],
  ['colons', '::'.repeat(1000)],
  ['mentions', '@ '.repeat(1000)],
  ['premium emoji', ':1_a.png:'.repeat(220)],
  ['bold words', '**a** '.repeat(330)],
  ['lines', '\n.'.repeat(1000)],
  ['paragraphs', '.\n\n'.repeat(600)],
  ['special characters', '@ '.repeat(1500) + "'".repeat(150_000)],
])('limits the number of views for a message with too many %s', (_, text) => {
  // The range from 0 to 1 covers the first character, which is "@" in the row for mentions.
  const references = [{begin: 0, end: 1, uri: 'room:here', mention: 'here'}];
  renderInApp(<MessageBody text={text} references={references} />);
  const rendered = JSON.stringify(screen.toJSON());
  expect(rendered.match(/"type":"Image"/g)?.length ?? 0).toBeLessThanOrEqual(50);
  expect(rendered.match(/"type":"\w+"/g)?.length).toBeLessThan(300);
  // `JSON.stringify` writes a line break as a backslash and "n", so the pattern looks for these
  // two characters.
  expect(rendered.match(/\\n/g)?.length ?? 0).toBeLessThanOrEqual(70);
});

test('renders a list of 64 players completely', () => {
  // 64 lines contain 63 line breaks, which is below the 70 that the test above allows.
  const players = Array.from({length: 64}, (_, place) => `${place + 1}. player_${place + 1}`);
  renderInApp(<MessageBody text={players.join('\n')} />);
  expect(screen.getByText(/player_64/)).toBeOnTheScreen();
});

test('renders a preview as one line without links', () => {
  const preview = makePreviewParser()(undefined, '@ann look\n\nhttps://a.test :joy:');
  expect(getVisibleText(preview)).toBe('@ann look https://a.test {joy}');
});

test('prefers the longest name for a mention, and supports special characters', () => {
  // "Jun" comes before "Juniper" to show that the order of the names doesn't matter. The empty
  // name must be skipped, or a bare "@" would match it.
  const names = [{name: 'Jun'}, {name: 'Juniper'}, {name: 'a(+*'}, {name: ''}];
  const mention = makeMentionRule(RULE_ORDERS.mention, names, ({name}, key) =>
    renderMarked(key, name),
  );
  const post = makeParser({...makeTextRules(), mention})(undefined, '@Juniper @Jun, @a(+* @bob');
  expect(getVisibleText(post)).toBe('[Juniper] [Jun], [a(+*] @bob');
});

test('limits the number of visible reactions', () => {
  // Creates 2000 different keys, since equal ones would merge into one reaction.
  const reactions = Object.fromEntries(Array.from({length: 2000}, (_, i) => [`:${i}_a.png:`, []]));
  renderInApp(<Reactions reactions={reactions} messageId="m" channelId="c" />);
  expect(screen.getAllByRole('button')).toHaveLength(50);
});

test('accepts only a complete emoji code as a reaction', () => {
  expect(getReactionImage(':12_a.png:')).toBeDefined();
  expect(getReactionImage(':12_a.png:b')).toBeUndefined();
});
