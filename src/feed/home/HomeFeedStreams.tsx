/*
 * Shows live streams in a horizontal list whose slides shrink and fade as they move away from the
 * center. The scroll handler writes the offset to a shared value, and the animated style of each
 * slide reads it, so scrolling doesn't render the React components again. The measured list width
 * determines the slide width. Snapping, side padding and the distance from the center are all
 * based on that width, so they must change together.
 */
import {useIsFocused, useNavigation} from '@react-navigation/native';
import {type ReactNode, useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import Animated, {
  interpolate,
  type SharedValue,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import {MediaFrame} from '#/embeds/cards/parts';
import {WebViewVideo} from '#/embeds/video/WebViewVideo';
import type {Stream} from '#/feed/data/streams';
import {PostDivider} from '#/feed/post/Post';
import {sharedMessages} from '#/l10n/sharedMessages';
import {PlaceholderBar, PlaceholderCircle} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {VerifiedName} from '#/ui/display/VerifiedName';
import {useListWidth} from '#/ui/hooks/useListWidth';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {getHorizontalOffset, HORIZONTAL_SCROLL_PROPS} from '#/ui/surfaces/horizontalScroll';
import ListContent from '#/ui/surfaces/ListContent';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {alert, insetSquish, sizing, space, white} from '#/ui/theme/tokens';

/**
 * The channel name is appended as a query value, so it must be encoded.
 */
const PLAYER_URL = 'https://player.twitch.tv/?channel=';
/** The width of a slide as a fraction of the list's width. */
const SLIDE_WIDTH_RATIO = 0.85;
/**
 * Used by the stream's row and by its placeholder, so that both have the same minimum height.
 */
const ROW_STYLE = {paddingHorizontal: 0, minHeight: sizing(16)};

/**
 * `start` puts the badge at the left edge, or at the right edge in a right-to-left layout.
 */
const LiveBadge = styled(Text)`
  position: absolute;
  top: ${space.s};
  start: ${space.s};
  padding: ${insetSquish.xxs};
  overflow: hidden;
  border-radius: ${space.xs};
  background-color: ${alert.enabled};
`;
const ViewerCount = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;

/**
 * `viewable` follows the focus of the screen, not the position of the slide. A slide that is
 * scrolled to the side still counts as viewable. A missing number of viewers is shown as 0.
 */
function StreamItem({stream, profile, competition}: Stream) {
  const {formatMessage, formatNumber} = useIntl();
  const navigation = useNavigation();
  // This is never set back to false, so the live badge stays hidden after the first press on play
  // until the slide is mounted again.
  const [isStarted, setIsStarted] = useState(false);
  return (
    <View>
      <WebViewVideo
        url={PLAYER_URL + encodeURIComponent(stream.channel_name)}
        previewImage={stream.channel_logo}
        viewable={useIsFocused()}
        onPressPlay={() => setIsStarted(true)}
      />
      {!isStarted && <LiveBadge weight="bold">{formatMessage(sharedMessages.liveBadge)}</LiveBadge>}
      <ListContent
        style={ROW_STYLE}
        leftSlot={<Avatar src={profile.avatar} />}
        middleSlot={
          <>
            <VerifiedName name={profile.name} verified={profile.verified} />
            {competition?.name ? (
              <SecondaryText numberOfLines={1}>{competition.name}</SecondaryText>
            ) : null}
          </>
        }
        rightSlot={
          <ViewerCount>
            <SecondaryText>{formatNumber(stream.viewers ?? 0)}</SecondaryText>
            <Icon
              source={appIcons.icon_nolva_visibility_on}
              size={sizing(4)}
              color={white.mediumEmphasis(themeProps)}
            />
          </ViewerCount>
        }
        onPress={() => navigation.navigate('User', {id: profile.id})}
      />
    </View>
  );
}

type SlideProps = {index: number; width: number; offset: SharedValue<number>; children: ReactNode};

function Slide({index, width, offset, children}: SlideProps) {
  const animatedStyle = useAnimatedStyle(() => {
    // The distance from the center in slides, capped at 1. With a width of 300 and an offset of
    // 450, slide 1 is at 0.5 and gets opacity 0.85 and scale 0.96. Slide 0 would be at 1.5, but
    // gets the values for 1. Without the cap, `interpolate` would continue below 0.7 and 0.92.
    const distance = Math.min(1, Math.abs(offset.get() / width - index));
    return {
      opacity: interpolate(distance, [0, 1], [1, 0.7]),
      transform: [{scale: interpolate(distance, [0, 1], [1, 0.92])}],
    };
  });
  // The scale is a transform, so it doesn't affect the layout. Each slide still takes up its full
  // width, which keeps the snap positions correct.
  return <Animated.View style={[{width}, animatedStyle]}>{children}</Animated.View>;
}

type Props = {streams: readonly Stream[] | undefined; isLoading: boolean};

/**
 * Shows live streams above the home feed. The placeholder has the same height as the streams, so
 * that the posts below don't move when the streams are loaded.
 */
export function HomeFeedStreams({streams = [], isLoading}: Props) {
  // Both the scroll view and the placeholder need `onLayout`, because either of them can be the
  // first to be shown.
  const {listWidth, onLayout} = useListWidth();
  const offset = useSharedValue(0);
  // The second argument is the largest possible scroll offset. It is needed in a right-to-left
  // layout, where the first slide is centered at that offset instead of at 0.
  const onScroll = useAnimatedScrollHandler(({contentOffset, contentSize, layoutMeasurement}) =>
    offset.set(getHorizontalOffset(contentOffset.x, contentSize.width - layoutMeasurement.width)),
  );
  // A single stream fills the list except for the screen padding. Otherwise, a part of the next
  // slide stays visible: a list width of 400 gives slides of 340.
  const slideWidth =
    streams.length === 1
      ? listWidth - 2 * SCREEN_PADDING
      : Math.round(listWidth * SLIDE_WIDTH_RATIO);
  // Half of the remaining width on each side lets the first and last slides rest in the center.
  // With 400 and 340, the padding is 30, and slide 2 is centered at an offset of 2 * 340 = 680.
  const contentStyle = {paddingHorizontal: (listWidth - slideWidth) / 2, paddingTop: sizing(2)};
  // Without streams, only the divider above the posts remains. Streams that are already there stay
  // visible while `isLoading` is true, because the placeholder is used only for an empty list.
  if (!streams.length && !isLoading) return <PostDivider />;
  return (
    <>
      {streams.length ? (
        <Animated.ScrollView
          {...HORIZONTAL_SCROLL_PROPS}
          onLayout={onLayout}
          showsHorizontalScrollIndicator={false}
          snapToInterval={slideWidth}
          decelerationRate="fast"
          scrollEventThrottle={16}
          onScroll={onScroll}
          contentContainerStyle={contentStyle}
        >
          {streams.map((item, index) => (
            <Slide key={item.stream.stream_id} index={index} width={slideWidth} offset={offset}>
              <StreamItem {...item} />
            </Slide>
          ))}
        </Animated.ScrollView>
      ) : (
        <View aria-busy onLayout={onLayout} style={contentStyle}>
          <MediaFrame />
          <ListContent
            style={ROW_STYLE}
            leftSlot={<PlaceholderCircle $size={sizing(10)} />}
            middleSlot={<PlaceholderBar $width="50%" />}
          />
        </View>
      )}
      <PostDivider />
    </>
  );
}
