/*
 * Draws the top of an entity page: a cover image and a column with the avatar, the name and a
 * caption. The scroll offset goes to the cover and also fades the avatar, while the texts keep
 * their opacity. Name and caption load independently: each shows a gray bar until its own value
 * arrives, in a box whose minimum height limits how much the layout jumps.
 */
import type {ReactNode} from 'react';
import {View} from 'react-native';
import Animated, {Extrapolation, interpolate, useAnimatedStyle} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {PlaceholderBar} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {EntityCoverImage} from '#/ui/header/EntityCoverImage';
import {
  FOLLOWERS_HEIGHT,
  FOLLOWERS_PADDING_BOTTOM,
  NAME_HEIGHT,
  NAME_PADDING_TOP,
  SCROLL_DISTANCE,
  type ScrollAnimatedValue,
} from '#/ui/header/scrolling';
import {appIcons} from '#/ui/media/appIcons';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';

const Column = styled.View`
  align-items: center;
  padding: 0 ${SCREEN_PADDING}px ${FOLLOWERS_PADDING_BOTTOM}px;
`;
const NameRow = styled.View`
  flex-direction: row;
  align-items: center;
  max-width: 100%;
  min-height: ${({theme}) => theme.typography.h4.lineHeight}px;
  margin-top: ${NAME_PADDING_TOP}px;
`;
/**
 * Lets a long name shrink and be cut off after one line, instead of pushing the verified icon out
 * of the row.
 */
const Name = styled(Heading)`
  flex-shrink: 1;
`;
/**
 * The box after the name contains the verified icon. The box before the name is empty and keeps the
 * name centered.
 */
const NameSide = styled.View`
  align-items: flex-end;
  width: ${sizing(6)}px;
`;
const Caption = styled.View`
  justify-content: center;
  max-width: 100%;
  min-height: ${FOLLOWERS_HEIGHT}px;
`;

type Props = {
  scroll: ScrollAnimatedValue;
  /**
   * Null, undefined and an empty string all select `coverFallback`.
   */
  cover?: string | null;
  coverFallback?: AssetImage;
  /** An avatar with a height of `AVATAR_HEIGHT`. */
  avatar: ReactNode;
  /**
   * While this is missing or empty, a gray bar takes its place and the verified icon stays hidden.
   */
  name?: string;
  verified?: boolean;
  /** The line below the name, e.g. the number of followers. */
  caption?: ReactNode;
};

/** The top of a profile, team or hub page. Gray bars replace texts that are still loading. */
export function EntityHead({scroll, cover, coverFallback, avatar, name, verified, caption}: Props) {
  // Added to the column's top padding, because the page starts behind the status bar.
  const {top} = useSafeAreaInsets();
  // Fades the avatar out over the first half of `SCROLL_DISTANCE`: after a quarter of the
  // distance, the opacity is 0.5. Clamping keeps it at 1 for negative offsets, when the page is
  // pulled down, and at 0 beyond the first half.
  const fadeStyle = useAnimatedStyle(() => ({
    opacity: interpolate(scroll.get(), [0, SCROLL_DISTANCE / 2], [1, 0], Extrapolation.CLAMP),
  }));
  return (
    <View>
      <EntityCoverImage
        source={cover ? {uri: cover} : coverFallback}
        scrollAnimatedValue={scroll}
      />
      <Column style={{paddingTop: top + sizing(14)}}>
        <Animated.View style={fadeStyle}>{avatar}</Animated.View>
        <NameRow>
          <NameSide />
          {name ? (
            <Name isScreenTitle size={4} numberOfLines={1} testID="profileName">
              {name}
            </Name>
          ) : (
            <PlaceholderBar
              $width={116}
              style={{height: NAME_HEIGHT - sizing(2)}}
              testID="profileNamePlaceholder"
            />
          )}
          <NameSide>
            {name && verified ? (
              <Icon source={appIcons.icon_verified} size={sizing(5)} testID="verified" />
            ) : null}
          </NameSide>
        </NameRow>
        <Caption>
          {caption ? (
            renderTextOrElement(caption, text => (
              <Overline testID="profileFollowers">{text}</Overline>
            ))
          ) : (
            <PlaceholderBar
              $width={96}
              style={{height: FOLLOWERS_HEIGHT - sizing(2)}}
              testID="profileFollowersPlaceholder"
            />
          )}
        </Caption>
      </Column>
    </View>
  );
}
