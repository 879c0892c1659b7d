/*
 * Assembles the rule sets for two ways of showing chat text: full message bodies and one-line
 * previews. Both start from the shared text rules, add links and emoji, and pass the same limits
 * to `makeParser`. Only message bodies recognize mentions and wrap their text in `MessageText`.
 */
import type {ReactNode} from 'react';
import type {Content} from '#/ui/richtext/baseRules';
import {MessageText} from '#/ui/richtext/mixedDirection';
import {
  makeParser,
  type NodePosition,
  type ParseState,
  PLAYER_TEXT_LIMITS,
  type RenderNodes,
} from '#/ui/richtext/parser';
import {makeLinkAndUrlRule, makeTextRules} from '#/ui/richtext/textRules';
import {
  emojiRule,
  makeSimplifiedMentionRule,
  premiumEmojiRule,
  type RenderMention,
  RULE_ORDERS,
} from './rules';

const EMOJI_RULES = {premiumEmoji: premiumEmojiRule, emoji: emojiRule};

type MessageParserOptions = {renderMention: RenderMention; isLowEmphasis?: boolean};

/** Creates a function that renders a message body. The body must not contain XML escapes. */
export function makeParseMessageBody({renderMention, isLowEmphasis}: MessageParserOptions) {
  // These three rules are taken out so that only their `render` is replaced below. Their other
  // properties are spread back in unchanged.
  const {text, paragraph, newline, ...otherRules} = makeTextRules();
  const renderText = (key: number, children: ReactNode) => (
    <MessageText key={key} isLowEmphasis={isLowEmphasis}>
      {children}
    </MessageText>
  );
  const rules = {
    ...otherRules,
    text: {
      ...text,
      render: ({content}: {content: string}, _: RenderNodes, {key}: NodePosition) =>
        renderText(key, content),
    },
    paragraph: {
      ...paragraph,
      render: ({content}: Content, renderNodes: RenderNodes, {key}: NodePosition) =>
        renderText(key, renderNodes(content)),
    },
    newline: {
      ...newline,
      // A line break is rendered as text of its own, with the same emphasis as the words around
      // it.
      render: (_: object, __: RenderNodes, {key}: NodePosition) => renderText(key, '\n'),
    },
    ...makeLinkAndUrlRule({type: 'message'}),
    ...EMOJI_RULES,
    mention: makeSimplifiedMentionRule(RULE_ORDERS.mention, renderMention),
  };
  return makeParser(rules, PLAYER_TEXT_LIMITS);
}

/** Creates a function that renders a message as one line without pressable links. */
export function makePreviewParser() {
  const links = makeLinkAndUrlRule({type: 'preview'});
  const parse = makeParser({...links, ...makeTextRules(), ...EMOJI_RULES}, PLAYER_TEXT_LIMITS);
  // Collapsing whitespace before parsing leaves no line breaks for the rules to find: "a\n\nb"
  // becomes "a b".
  return (state: ParseState | undefined, text: string) =>
    parse(state, text.trim().replace(/\s+/g, ' '));
}
