import type {ReactNode} from 'react';
import {emojiAliasMap, emojiRegExp} from '#/ui/emoji/emojiLookups';
import type {EmojiEntry} from '#/ui/emoji/emojiSets';
import {createInlineMatcher, type MarkdownRule} from './parser';

/** The `cost` of rules that render an image, which takes longer than rendering text. */
export const IMAGE_COST = 4;

/** Matches an emoji by any of its aliases, such as ":joy:", ":)" or "<3". */
export const makeEmojiRule = (
  order: number,
  renderEmoji: (emoji: EmojiEntry, key: number) => ReactNode,
): MarkdownRule<{type: 'emoji'; emoji: EmojiEntry}> => ({
  order,
  cost: IMAGE_COST,
  match: createInlineMatcher(emojiRegExp),
  parse: ([alias = '']) => ({
    type: 'emoji',
    emoji: emojiAliasMap.toEmoji[alias] as EmojiEntry,
  }),
  render: ({emoji}, _, {key}) => renderEmoji(emoji, key),
});

/** Matches any word between colons. `renderEmoji` must check whether the word is an emoji. */
export const makeSimplifiedEmojiRule = (
  order: number,
  renderEmoji: (text: string, key: number) => ReactNode,
): MarkdownRule<{type: 'emoji'; text: string}> => ({
  order,
  cost: IMAGE_COST,
  match: createInlineMatcher(/^:[\w-]*:/),
  parse: ([text = '']) => ({type: 'emoji', text}),
  render: ({text}, _, {key}) => renderEmoji(text, key),
});
