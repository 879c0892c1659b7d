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
import {type MarkdownRule, matchAnywhere, type TextNode} from '#/ui/richtext/parser';

export const RULE_ORDERS = makeRelativeRuleOrder({emoji: 0.1, premiumEmoji: 0.2, mention: 0.3});

/** A premium emoji's file name between colons. */
export const unboundPremiumEmojiMatch = /:(\d+_[(\w|-]+\.\w+):/;
export const premiumEmojiRegExp = new RegExp(`^${unboundPremiumEmojiMatch.source}`);

/** The products whose emoji a text shows as they were typed. */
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

/** What stands between colons and is no emoji, such as the minutes of "20:30-21:30", is text. */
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

/** A word with an "@", if the parse state's `mentions` say whom it names. Any other stays text. */
export const makeSimplifiedMentionRule = (
  order: number,
  renderMention: RenderMention,
): MarkdownRule<{text: string; mentionedId: string} | TextNode> => ({
  order,
  cost: IMAGE_COST,
  match: matchAnywhere(/^@\S*/),
  parse([text = ''], _, {mentions}) {
    const mentionedId = getOwn(mentions as Record<string, string> | undefined, text);
    return mentionedId ? {text, mentionedId} : {type: 'text', content: text};
  },
  render: (node, _, {key}) =>
    'mentionedId' in node ? renderMention({...node, key}) : node.content,
});

/** An "@" with one of these names. Where one name begins another, the longer wins. */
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
