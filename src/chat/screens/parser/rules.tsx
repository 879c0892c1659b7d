import type {ReactNode} from 'react';
import {
  deriveEmojiProductId,
  premiumEmojiStringToEmojiObject,
} from '#/chat/state/products/premiumEmoji';
import {getOwn} from '#/core/records';
import {Emoji} from '#/ui/emoji/Emoji';
import {emojiAliasMap} from '#/ui/emoji/emojiLookups';
import {makeRelativeRuleOrder} from '#/ui/richtext/baseRules';
import {IMAGE_COST, makeSimplifiedEmojiRule} from '#/ui/richtext/emojiRules';
import {createMatcher, type MarkdownRule, type TextNode} from '#/ui/richtext/parser';

export const RULE_ORDERS = makeRelativeRuleOrder({emoji: 0.1, premiumEmoji: 0.2, mention: 0.3});

/** Matches the code of a premium emoji anywhere in a text, such as ":12_smile.png:". */
export const unboundPremiumEmojiMatch = /:(\d+_[(\w|-]+\.\w+):/;
export const premiumEmojiRegExp = new RegExp(`^${unboundPremiumEmojiMatch.source}`);

/** `emojiBlacklist` contains product ids. The emoji of these products are shown as plain text. */
type EmojiExclusions = {emojiBlacklist?: string[]};

export function premiumEmojiMatch(source: string, {emojiBlacklist}: EmojiExclusions = {}) {
  const match = premiumEmojiRegExp.exec(source);
  return match && !emojiBlacklist?.includes(deriveEmojiProductId(match[1] ?? '')) ? match : null;
}

export const premiumEmojiRule: MarkdownRule<{
  emoji: ReturnType<typeof premiumEmojiStringToEmojiObject>;
}> = {
  order: RULE_ORDERS.premiumEmoji,
  cost: IMAGE_COST,
  match: (source, {message}) => premiumEmojiMatch(source, message as EmojiExclusions | undefined),
  parse: ([, file = '']) => ({emoji: premiumEmojiStringToEmojiObject(file)}),
  render: ({emoji}, _, {key}) => <Emoji key={key} src={{uri: emoji.src}} label={emoji.emojiName} />,
};

const findEmoji = (code = '') => getOwn(emojiAliasMap.toEmoji, code);

const anyEmojiCodeRule = makeSimplifiedEmojiRule(RULE_ORDERS.emoji, (code, key) => {
  const entry = findEmoji(code);
  return entry && <Emoji key={key} src={entry.src} label={code} />;
});

/** An emoji rule that leaves unknown codes as text, such as the minutes in "20:30-21:30". */
export const emojiRule: typeof anyEmojiCodeRule = {
  ...anyEmojiCodeRule,
  match(source, state) {
    const code = anyEmojiCodeRule.match(source, state);
    return findEmoji(code?.[0]) && code;
  },
};

export type RenderMention = (mention: {
  text: string;
  mentionedId: string;
  key: number;
}) => ReactNode;

/**
 * Renders a word that begins with "@" as a mention if `mentions` in the parse state contains the
 * word.
 */
export const makeSimplifiedMentionRule = (
  order: number,
  renderMention: RenderMention,
): MarkdownRule<{text: string; mentionedId: string} | TextNode> => ({
  order,
  cost: IMAGE_COST,
  match: createMatcher(/^@\S*/),
  parse([text = ''], _, {mentions}) {
    const mentionedId = getOwn(mentions as Record<string, string> | undefined, text);
    return mentionedId ? {text, mentionedId} : {type: 'text', content: text};
  },
  render: (node, _, {key}) =>
    'mentionedId' in node ? renderMention({...node, key}) : node.content,
});

/** Matches "@" and one of these names. If one name begins with another, the longer one applies. */
export function makeMentionRule<Mention extends {name?: string}, OnPress>(
  order: number,
  mentions: readonly Mention[],
  render: (mention: Mention, key: number, text: string, onPress?: OnPress) => ReactNode,
  onPress?: OnPress,
): MarkdownRule<{text: string; mention: Mention}> {
  const mentionsByText = mentions
    .flatMap(mention => (mention.name ? [{text: `@${mention.name}`, mention}] : []))
    .sort((a, b) => b.text.length - a.text.length);
  const findMention = (source: string) => mentionsByText.find(({text}) => source.startsWith(text));
  return {
    order,
    cost: IMAGE_COST,
    match(source) {
      const found = findMention(source);
      return found && [found.text];
    },
    parse: ([text = '']) => ({text, mention: findMention(text)?.mention as Mention}),
    render: ({text, mention}, _, {key}) => render(mention, key, text, onPress),
  };
}
