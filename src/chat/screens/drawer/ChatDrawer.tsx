import {type ReactNode, useState} from 'react';
import {useIntl} from 'react-intl';
import {Platform, StyleSheet, useWindowDimensions, View} from 'react-native';
import {GestureDetector} from 'react-native-gesture-handler';
import Animated, {
  Extrapolation,
  interpolate,
  useAnimatedStyle,
  useDerivedValue,
} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sharedMessages} from '#/l10n/sharedMessages';
import {IsInFrontContext} from '#/ui/async/tabContexts';
import {Badge} from '#/ui/avatar/Badge';
import {getHiddenProps} from '#/ui/controls/getHiddenProps';
import {keepFocusProps} from '#/ui/controls/keepFocusProps';
import {useAnyKeyboard} from '#/ui/keyboard/useAnyKeyboard';
import {DEVICE_BOTTOM_INSET} from '#/ui/surfaces/BottomInsetProvider';
import Heading from '#/ui/text/Heading';
import styled, {themeProps} from '#/ui/theme/styled';
import {black, sizing, space, theme, white} from '#/ui/theme/tokens';
import {CLOSED_HEIGHT, getDrawerHeights} from './drawerHeights';
import {useDrawer} from './useDrawer';

const TitleBar = styled.Pressable`
  align-items: center;
  height: ${CLOSED_HEIGHT}px;
  padding: ${space.s} ${space.m};
`;
const Handle = styled.View`
  width: ${sizing(6)}px;
  height: ${sizing(1)}px;
  border-radius: ${sizing(1)}px;
  background-color: ${white.lowEmphasis};
`;
const TitleRow = styled.View`
  flex: 1;
  flex-direction: row;
  align-items: center;
`;
const TitleBarSide = styled.View`
  flex: 1;
  align-items: flex-end;
`;
const Backdrop = styled.Pressable`
  flex: 1;
  background-color: ${black.mediumEmphasis};
`;

type Props = {
  /** The name of the room, which is shown in the title bar. */
  title?: string;
  unread: number;
  /** Set this for screens below a header, because the header already covers the top inset. */
  disableTopSafeArea?: boolean;
  children(isOpen: boolean): ReactNode;
};

/**
 * A chat that can be pulled up from the bottom of the screen. Must be the last child of a view that
 * fills the screen, because the drawer measures that view. On Android, an open keyboard makes the
 * view smaller, so the drawer gets less space.
 */
export function ChatDrawer({title, unread, disableTopSafeArea, children}: Props) {
  const {formatMessage} = useIntl();
  const insets = useSafeAreaInsets();
  const topInset = disableTopSafeArea ? 0 : insets.top;
  const bottomInset = Math.max(insets.bottom, DEVICE_BOTTOM_INSET);
  const keyboard = useAnyKeyboard();
  const keyboardOverlap = keyboard.isEmojiOpen
    ? keyboard.height
    : Math.max(0, keyboard.height - bottomInset);
  const [screenHeight, setScreenHeight] = useState(0);
  const availableHeight = screenHeight - topInset - bottomInset;
  const windowHeight = useWindowDimensions().height - topInset - bottomInset;
  const heights = getDrawerHeights(availableHeight, keyboardOverlap, windowHeight);
  const {half: halfHeight} = getDrawerHeights(availableHeight, 0, windowHeight);
  const {isOpen, visibleHeight, panGesture, close, handleTitlePress} = useDrawer(heights);

  // Below half height, move the panel instead of resizing it, so that the messages keep their
  // layout.
  const panelStyle = useAnimatedStyle(() => ({
    height: Math.max(halfHeight, visibleHeight.get()) + bottomInset,
    transform: [{translateY: Math.max(0, halfHeight - visibleHeight.get())}],
  }));
  const openProgress = useDerivedValue(() =>
    interpolate(visibleHeight.get(), [CLOSED_HEIGHT, halfHeight + 1], [0, 1], Extrapolation.CLAMP),
  );
  const backdropStyle = useAnimatedStyle(() => ({opacity: openProgress.get()}));
  const contentStyle = useAnimatedStyle(() => ({opacity: openProgress.get()}));
  const badgeStyle = useAnimatedStyle(() => ({opacity: 1 - openProgress.get()}));
  const interactionProps = {
    pointerEvents: isOpen ? 'auto' : 'none',
    ...getHiddenProps(!isOpen),
  } as const;
  return (
    <>
      {/* Reserves space for the closed drawer. The screen itself adds the bottom inset. */}
      <View style={{height: CLOSED_HEIGHT}} />
      <View
        pointerEvents="box-none"
        style={styles.layer}
        onLayout={({nativeEvent}) => setScreenHeight(nativeEvent.layout.height)}
      >
        <Animated.View {...interactionProps} style={[StyleSheet.absoluteFill, backdropStyle]}>
          <Backdrop
            accessibilityRole="button"
            accessibilityLabel={formatMessage(sharedMessages.close)}
            testID="chatBackdrop"
            onPress={close}
          />
        </Animated.View>
        <Animated.View testID="chatDrawer" style={[styles.panel, panelStyle]}>
          {/* Only the title bar can be dragged. On Android, a quick swipe over the messages would
              otherwise move the drawer instead of scrolling the messages. */}
          <GestureDetector gesture={panGesture}>
            <TitleBar
              {...keepFocusProps}
              accessibilityRole="button"
              aria-expanded={isOpen}
              onPress={handleTitlePress}
            >
              <Handle />
              <TitleRow style={{alignSelf: 'stretch'}}>
                <TitleBarSide />
                <Heading size={6} numberOfLines={1}>
                  {title
                    ? formatMessage(sharedMessages.chatOfRoom, {room: title})
                    : formatMessage(sharedMessages.chat)}
                </Heading>
                <TitleBarSide>
                  <Animated.View style={badgeStyle}>
                    <Badge count={unread} testID="chatUnread" />
                  </Animated.View>
                </TitleBarSide>
              </TitleRow>
            </TitleBar>
          </GestureDetector>
          <Animated.View {...interactionProps} style={[{flex: 1}, contentStyle]}>
            <IsInFrontContext value={false}>{children(isOpen)}</IsInFrontContext>
          </Animated.View>
        </Animated.View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    justifyContent: 'flex-end',
    // Use `clip` in browsers. With `hidden`, a browser would scroll the content when an element
    // inside gets focus.
    overflow: Platform.select({web: 'clip' as 'hidden', default: 'hidden'}),
  },
  panel: {
    borderTopLeftRadius: sizing(1),
    borderTopRightRadius: sizing(1),
    backgroundColor: theme.base(themeProps),
    boxShadow: '0 -8px 16px rgba(0, 0, 0, 0.48)',
  },
});
