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
import {CLOSED_HEIGHT, drawerHeights} from './positions';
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
const Side = styled.View`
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
  const top = disableTopSafeArea ? 0 : insets.top;
  const bottom = Math.max(insets.bottom, DEVICE_BOTTOM_INSET);
  const keyboard = useAnyKeyboard();
  const lift = keyboard.isEmojiOpen ? keyboard.height : Math.max(0, keyboard.height - bottom);
  const [screenHeight, setScreenHeight] = useState(0);
  const room = screenHeight - top - bottom;
  const window = useWindowDimensions().height - top - bottom;
  const heights = drawerHeights(room, lift, window);
  const {half} = drawerHeights(room, 0, window);
  const {isOpen, shown, pan, close, tapTitle} = useDrawer(heights);

  // Below half it keeps its height and slides, so that the messages aren't laid out anew.
  const placed = useAnimatedStyle(() => ({
    height: Math.max(half, shown.get()) + bottom,
    transform: [{translateY: Math.max(0, half - shown.get())}],
  }));
  const openness = useDerivedValue(() =>
    interpolate(shown.get(), [CLOSED_HEIGHT, half + 1], [0, 1], Extrapolation.CLAMP),
  );
  const veil = useAnimatedStyle(() => ({opacity: openness.get()}));
  const content = useAnimatedStyle(() => ({opacity: openness.get()}));
  const badge = useAnimatedStyle(() => ({opacity: 1 - openness.get()}));
  const touches = {pointerEvents: isOpen ? 'auto' : 'none', 'aria-hidden': !isOpen} as const;
  return (
    <>
      {/* The drawer stands on the bottom inset, which the screen keeps clear by itself. */}
      <View style={{height: CLOSED_HEIGHT}} />
      <View
        pointerEvents="box-none"
        style={styles.layer}
        onLayout={({nativeEvent}) => setScreenHeight(nativeEvent.layout.height)}
      >
        <Animated.View {...touches} style={[StyleSheet.absoluteFill, veil]}>
          <Backdrop
            accessibilityRole="button"
            accessibilityLabel={formatMessage(sharedMessages.close)}
            testID="chatBackdrop"
            onPress={close}
          />
        </Animated.View>
        <Animated.View testID="chatDrawer" style={[styles.panel, placed]}>
          {/* Android would let a quick flick over the messages move the drawer, not their list. */}
          <GestureDetector gesture={pan}>
            <TitleBar accessibilityRole="button" aria-expanded={isOpen} onPress={tapTitle}>
              <Handle />
              <TitleRow style={{alignSelf: 'stretch'}}>
                <Side />
                <Heading size={6} numberOfLines={1}>
                  {title
                    ? formatMessage(sharedMessages.chatOfRoom, {room: title})
                    : formatMessage(sharedMessages.chat)}
                </Heading>
                <Side>
                  <Animated.View style={badge}>
                    <Badge count={unread} testID="chatUnread" />
                  </Animated.View>
                </Side>
              </TitleRow>
            </TitleBar>
          </GestureDetector>
          <Animated.View {...touches} style={[{flex: 1}, content]}>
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
