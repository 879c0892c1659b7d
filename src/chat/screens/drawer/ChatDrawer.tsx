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
  /** What it is the chat of. */
  title?: string;
  unread: number;
  /** For a screen that begins below a header. */
  disableTopSafeArea?: boolean;
  children(isOpen: boolean): ReactNode;
};

/**
 * A chat that is pulled up from the foot of a screen; the last child of a view that fills it. It
 * measures that view, and so makes room for Android's keyboard.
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

  // Below half it keeps its height and slides, so that the messages aren't laid out anew.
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
    'aria-hidden': !isOpen,
  } as const;
  return (
    <>
      {/* The drawer stands on the bottom inset, which the screen keeps clear by itself. */}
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
          {/* Android would let a quick flick over the messages move the drawer, not their list. */}
          <GestureDetector gesture={panGesture}>
            <TitleBar accessibilityRole="button" aria-expanded={isOpen} onPress={handleTitlePress}>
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
    // A browser scrolls what is merely hidden into view.
    overflow: Platform.select({web: 'clip' as 'hidden', default: 'hidden'}),
  },
  panel: {
    borderTopLeftRadius: sizing(1),
    borderTopRightRadius: sizing(1),
    backgroundColor: theme.base(themeProps),
    boxShadow: '0 -8px 16px rgba(0, 0, 0, 0.48)',
  },
});
