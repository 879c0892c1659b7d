import type {ReactNode} from 'react';
import {insideParagraphs, type MarkdownRule} from './engine';
import {type EmojiEntry, textServices} from './textServices';

/** Emoji by any of their aliases: ":joy:", ":)", "<3". */
export const makeEmojiRule = (
  order: number,
  renderEmoji: (emoji: EmojiEntry, key: number) => ReactNode,
): MarkdownRule<{type: 'emoji'; emoji: EmojiEntry}> => ({
  order,
  match: (source, {inline}) => (inline ? textServices.emojis?.regExp.exec(source) : null),
  parse: ([alias = '']) => ({
    type: 'emoji',
    emoji: textServices.emojis?.toEmoji[alias] as EmojiEntry,
  }),
  render: ({emoji}, _, {key}) => renderEmoji(emoji, key),
});

/** Any word between colons; the renderer finds out whether it is an emoji. */
export const makeSimplifiedEmojiRule = (
  order: number,
  renderEmoji: (text: string, key: number) => ReactNode,
): MarkdownRule<{type: 'emoji'; text: string}> => ({
  order,
  match: insideParagraphs(/^:[\w-]*:/),
  parse: ([text = '']) => ({type: 'emoji', text}),
  render: ({text}, _, {key}) => renderEmoji(text, key),
});
