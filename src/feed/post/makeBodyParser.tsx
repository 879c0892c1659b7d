/*
 * Builds the function that renders a post or comment from a set of rules and a set of limits. The
 * shared text and link rules come first, then emoji and mentions are added under their own keys.
 * What varies per post, such as the names, text size and press handlers, is bound when the parser
 * is made.
 */
import {makeMentionRule} from '#/chat/screens/parser/rules';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import {Emoji} from '#/ui/emoji/Emoji';
import {makeRelativeRuleOrder} from '#/ui/richtext/baseRules';
import {makeEmojiRule} from '#/ui/richtext/emojiRules';
import {makeParser, PLAYER_TEXT_LIMITS} from '#/ui/richtext/parser';
import {makeLinkAndUrlRule, makeTextRules} from '#/ui/richtext/textRules';
import type {TextSize} from '#/ui/text/Text';
import {PrimaryText} from './elements';

const RULE_ORDERS = makeRelativeRuleOrder({emoji: 0.1, mention: 0.2});

/**
 * Depends on no option, so one rule serves all parsers. The mention rule closes over the size and
 * handler and is made anew each time.
 */
const emojiRule = makeEmojiRule(RULE_ORDERS.emoji, ({src, text}, key) => (
  <Emoji key={key} src={src} label={text} />
));

/**
 * When isExpanded is set, only the limit on views grows, to five times its value; the other limits
 * stay the same.
 */
interface BodyParserOptions {
  mentions: readonly SocialProfile[];
  size: TextSize;
  /** Whether the text is shown in full. Raises the limit of rendered views. */
  isExpanded?: boolean;
  onMentionPress: (profile: SocialProfile) => void;
  onLinkPress: () => void;
}

/** Creates a function that renders the text of a post or comment. */
export const makeBodyParser = ({
  mentions,
  size,
  isExpanded,
  onMentionPress,
  onLinkPress,
}: BodyParserOptions) =>
  makeParser(
    {
      ...makeTextRules({size}),
      ...makeLinkAndUrlRule({size, onPress: onLinkPress}),
      emoji: emojiRule,
      mention: makeMentionRule(RULE_ORDERS.mention, mentions, (profile, key, text) => (
        <PrimaryText
          key={key}
          size={size}
          accessibilityRole="link"
          onPress={() => onMentionPress(profile)}
        >
          {text}
        </PrimaryText>
      )),
    },
    isExpanded ? {...PLAYER_TEXT_LIMITS, views: 5 * PLAYER_TEXT_LIMITS.views} : PLAYER_TEXT_LIMITS,
  );
