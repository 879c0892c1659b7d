import type {ReactNode} from 'react';
import {emojiAliasMap, emojiRegExp} from '#/ui/emoji/emojiLookups';
import type {EmojiEntry} from '#/ui/emoji/emojiSets';
import {type MarkdownRule, matchInParagraph} from './parser';

/** Of a player's text at most 50 are drawn. */
export const IMAGE_COST = 4;

/** Emoji by any of their aliases: ":joy:", ":)", "<3". */
export const makeEmojiRule = (
  order: number,
  renderEmoji: (emoji: EmojiEntry, key: number) => ReactNode,
): MarkdownRule<{type: 'emoji'; emoji: EmojiEntry}> => ({
  order,
  cost: IMAGE_COST,
  match: matchInParagraph(emojiRegExp),
  parse: ([alias = '']) => ({
    type: 'emoji',
    emoji: emojiAliasMap.toEmoji[alias] as EmojiEntry,
  }),
  render: ({emoji}, _, {key}) => renderEmoji(emoji, key),
});

/** Any word between colons; the renderer finds out whether it is an emoji. */
export const makeSimplifiedEmojiRule = (
  order: number,
  renderEmoji: (text: string, key: number) => ReactNode,
): MarkdownRule<{type: 'emoji'; text: string}> => ({
  order,
  cost: IMAGE_COST,
  match: matchInParagraph(/^:[\w-]*:/),
  parse: ([text = '']) => ({type: 'emoji', text}),
  render: ({text}, _, {key}) => renderEmoji(text, key),
});
