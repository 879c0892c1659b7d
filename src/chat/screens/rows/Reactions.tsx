import {useIntl} from 'react-intl';
import type {ImageSourcePropType} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {premiumEmojiRegExp} from '#/chat/screens/parser/rules';
import type {WithChannelId, WithMessageId} from '#/chat/state/ids';
import type * as records from '#/chat/state/messages/types';
import {reactionToMessageRequest} from '#/chat/state/operations/trackers';
import {premiumEmojiStringToEmojiObject} from '#/chat/state/products/premiumEmoji';
import {getOwn} from '#/core/records';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
import {keepDesktopFocusProps} from '#/ui/controls/keepFocusProps';
import {Emoji} from '#/ui/emoji/Emoji';
import {REACTION_EMOJIS} from '#/ui/emoji/emojiLookups';
import {getEmojiName} from '#/ui/emoji/getEmojiName';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {borderRadii, interaction, primary, sizing, space, white} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-flow: row wrap;
  gap: ${space.xs};
  margin: ${space.xs} 0;
`;

const Pill = styled.TouchableOpacity<{$isActive: boolean}>`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
  min-height: ${sizing(7)}px;
  padding: 0 ${space.s};
  border-radius: ${borderRadii.rounded};
  background-color: ${({$isActive, ...props}) =>
    ($isActive ? primary.mediumEmphasis : interaction.hint)(props)};
`;

type ReactionProps = {
  src: ImageSourcePropType;
  /** The name of the emoji, which screen readers announce. */
  name: string;
  count: number;
  /** Whether the current user has added this reaction. */
  active: boolean;
  onPress?: () => void;
  iconSize?: number;
};

export function Reaction({src, name, count, active, onPress, iconSize = sizing(4)}: ReactionProps) {
  const formattedCount = useIntl().formatNumber(count);
  return (
    <Pill
      {...keepDesktopFocusProps}
      {...getAccessibilityProps('button', {selected: active})}
      accessibilityLabel={`${name} ${formattedCount}`}
      hitSlop={{top: sizing(2), bottom: sizing(2)}}
      $isActive={active}
      onPress={onPress}
    >
      <Emoji src={src} height={iconSize} />
      {count > 0 && (
        <Text
          weight="bold"
          style={{color: (active ? primary.enabled : white.mediumEmphasis)(themeProps)}}
        >
          {formattedCount}
        </Text>
      )}
    </Pill>
  );
}

/** Returns undefined if the app doesn't know the emoji. */
export function getReactionImage(reaction: string): ImageSourcePropType | undefined {
  const [code, file] = premiumEmojiRegExp.exec(reaction) ?? [];
  return file && code === reaction
    ? {uri: premiumEmojiStringToEmojiObject(file).src}
    : getOwn(REACTION_EMOJIS, reaction)?.src;
}

/** Protects the app from forged messages with thousands of reactions. */
const MAX_VISIBLE_REACTIONS = 50;

type Props = WithMessageId & WithChannelId & {reactions: records.Reactions};

/**
 * Shows a message's reactions. Pressing a reaction adds the current user to it, or removes the user
 * from it. The count changes only after the server has confirmed the change.
 */
export function Reactions({reactions, messageId, channelId}: Props) {
  const dispatch = useAppDispatch();
  const currentUserId = useAppSelector(selectCurrentUserId) ?? '';
  const reactionPills = Object.entries(reactions).flatMap(([emoji, userIds]) => {
    const src = getReactionImage(emoji);
    if (!src) return [];
    const active = userIds.includes(currentUserId);
    const toggle = () =>
      dispatch(reactionToMessageRequest({messageId, channelId, emoji, remove: active}));
    return (
      <Reaction
        key={emoji}
        name={getEmojiName(emoji)}
        count={userIds.length}
        onPress={toggle}
        src={src}
        active={active}
      />
    );
  });
  return reactionPills.length > 0 && <Row>{reactionPills.slice(0, MAX_VISIBLE_REACTIONS)}</Row>;
}
