import type {ReactNode} from 'react';
import type {Content} from '#/ui/richtext/baseRules';
import {type Draw, makeParser, type ParseState, PLAYERS, type Place} from '#/ui/richtext/engine';
import {MessageText} from '#/ui/richtext/mixedDirection';
import {makeLinkAndUrlRule, makeTextRules} from '#/ui/richtext/textRules';
import {
  emojiRule,
  makeSimplifiedMentionRule,
  ORDERS,
  premiumEmojiRule,
  type RenderMention,
} from './rules';

const EMOJI_RULES = {premiumEmoji: premiumEmojiRule, emoji: emojiRule};

type Options = {renderMention: RenderMention; isLowEmphasis?: boolean};

/** Draws the body of a message, which it is given without escapes. */
export function makeParseMessageBody({renderMention, isLowEmphasis}: Options) {
  const {text, paragraph, newline, ...others} = makeTextRules();
  const write = (key: number, children: ReactNode) => (
    <MessageText key={key} isLowEmphasis={isLowEmphasis}>
      {children}
    </MessageText>
  );
  const rules = {
    ...others,
    text: {
      ...text,
      render: ({content}: {content: string}, _: Draw, {key}: Place) => write(key, content),
    },
    paragraph: {
      ...paragraph,
      render: ({content}: Content, draw: Draw, {key}: Place) => write(key, draw(content)),
    },
    newline: {...newline, render: (_: object, __: Draw, {key}: Place) => write(key, '\n')},
    ...makeLinkAndUrlRule({type: 'message'}),
    ...EMOJI_RULES,
    mention: makeSimplifiedMentionRule(ORDERS.mention, renderMention),
  };
  return makeParser(rules, PLAYERS);
}

/** Draws a message as one line in which nothing can be pressed. */
export function makePreviewParser() {
  const links = makeLinkAndUrlRule({type: 'preview'});
  const parse = makeParser({...links, ...makeTextRules(), ...EMOJI_RULES}, PLAYERS);
  return (state: ParseState | undefined, text: string) =>
    parse(state, text.trim().replace(/\s+/g, ' '));
}
