/*
 * Shortens the text of a post or comment and turns such text into elements. The cut works on the
 * plain string, while the parser merges the shared text and link rules with its own rules for
 * emoji and mentions. Later keys win in that merge, so a shared rule under the key emoji or
 * mention would be replaced.
 */
import {makeMentionRule} from '#/chat/screens/parser/rules';
import type {SocialProfile} from '#/feed/socialProfiles/types';
import {Emoji} from '#/ui/emoji/Emoji';
import {makeRelativeRuleOrder} from '#/ui/richtext/baseRules';
import {makeEmojiRule} from '#/ui/richtext/emojiRules';
import {makeParser} from '#/ui/richtext/engine';
import {makeLinkAndUrlRule, makeTextRules, ZERO_WIDTH_SPACE} from '#/ui/richtext/textRules';
import type {TextSize} from '#/ui/text/Text';
import {PrimaryText} from './elements';

const ORDERS = makeRelativeRuleOrder({emoji: 0.1, mention: 0.2});

const emoji = makeEmojiRule(ORDERS.emoji, ({src, text}, key) => (
  <Emoji key={key} src={src} label={text} />
));

/** Cuts at the last blank, and never through a character. An address that is cut is no link. */
export function truncateBody(body: string, limit: number): string {
  // With a limit of 10, "one two three" gives "one two th"; its last blank is at index 7, which
  // leaves "one two".
  const start = body.slice(0, limit);
  const blank = start.lastIndexOf(' ');
  // Without a blank, the cut can fall inside a surrogate pair, so a leading half at the end is
  // dropped. A cut at a blank cannot split a pair.
  const kept = blank < 0 ? start.replace(/[\ud800-\udbff]$/, '') : start.slice(0, blank);
  // The dots are added whatever the length, so this is meant for a body longer than the limit.
  return `${kept}${ZERO_WIDTH_SPACE.repeat(2)}...`;
}

interface Options {
  mentions: readonly SocialProfile[];
  size: TextSize;
  onMentionPress: (profile: SocialProfile) => void;
  onLinkPress: () => void;
}

/** Draws the text of a post or a comment. */
export const makeBodyParser = ({mentions, size, onMentionPress, onLinkPress}: Options) =>
  makeParser({
    ...makeTextRules({size}),
    ...makeLinkAndUrlRule({size, onPress: onLinkPress}),
    emoji,
    mention: makeMentionRule(ORDERS.mention, mentions, (profile, key, text) => (
      <PrimaryText
        key={key}
        size={size}
        accessibilityRole="link"
        onPress={() => onMentionPress(profile)}
      >
        {text}
      </PrimaryText>
    )),
  });
