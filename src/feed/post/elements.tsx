/*
 * Holds the small building blocks that posts and comments share: coloured text, a reaction button,
 * info tags and a running time. They take finished values through props and read only the locale,
 * the theme and the clock, not the store. The sensitive tag is the general tag with a fixed icon
 * and text.
 */
import {useIntl} from 'react-intl';
import {useNow} from '#/core/hooks/useNow';
import {formatTimeAgo} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
import {keepDesktopFocusProps} from '#/ui/controls/keepFocusProps';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import {alertIcons} from '#/ui/media/systemIcons';
import {MIN_TOUCH_SIZE} from '#/ui/surfaces/touchTarget';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space, white} from '#/ui/theme/tokens';

export const PrimaryText = styled(Text)`
  color: ${primary.enabled};
`;

/**
 * Buttons in one row share its width equally through flex, and the minimum height keeps them easy
 * to hit even without a count.
 */
const ReactionButton = styled.TouchableOpacity`
  flex: 1;
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
  min-height: ${MIN_TOUCH_SIZE}px;
`;
const TagRow = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

type ReactionProps = {
  /** The name that screen readers announce. */
  label: string;
  src: AssetImage;
  /**
   * A missing count and zero look the same: no number is shown.
   */
  count?: number;
  active?: boolean;
  onPress?: () => void;
};

/** A button below a post or comment, such as "Like", with the number of people who used it. */
export function SocialPostReaction({label, src, count = 0, active, onPress}: ReactionProps) {
  const {formatNumber} = useIntl();
  // The colour tokens are functions of the theme. Icon and the inline style need a plain value, so
  // the token is resolved here by hand.
  const color = (active ? primary.enabled : white.mediumEmphasis)(themeProps);
  // The empty string also decides the announced name: a count of 5 reads "Like, 5", while 0 reads
  // just "Like".
  const formattedCount = count > 0 ? formatNumber(count) : '';
  return (
    <ReactionButton
      {...keepDesktopFocusProps}
      {...getAccessibilityProps('button', {selected: active})}
      accessibilityLabel={formattedCount ? `${label}, ${formattedCount}` : label}
      onPress={onPress}
    >
      <Icon source={src} color={color} />
      {formattedCount ? (
        <Text weight="bold" numberOfLines={1} style={{color}}>
          {formattedCount}
        </Text>
      ) : null}
    </ReactionButton>
  );
}

type TagProps = {icon: AssetImage; text: string; isWarning?: boolean};

/**
 * The text may shrink within the row, so a long one is cut to a single line instead of pushing
 * past the edge. A warning is set smaller and in capitals by style alone, so the string itself
 * stays as translated.
 */
export const SocialInfoTag = ({icon, text, isWarning}: TagProps) => (
  <TagRow>
    <Icon source={icon} size={sizing(5)} color={white.mediumEmphasis(themeProps)} />
    <SecondaryText
      size={isWarning ? 'small' : 'normal'}
      numberOfLines={1}
      style={{flexShrink: 1, textTransform: isWarning ? 'uppercase' : 'none'}}
    >
      {text}
    </SecondaryText>
  </TagRow>
);

export function SensitiveTag() {
  const text = useIntl().formatMessage(sharedMessages.sensitiveContent);
  return <SocialInfoTag icon={alertIcons.info} text={text} isWarning />;
}

/** A component of its own, so that only this text rerenders as time passes. */
export function TimeAgo({time}: {time: number}) {
  // Returns the bare result without a text element around it, so it has to be placed inside one.
  return formatTimeAgo(time, useNow(), useIntl().locale);
}
