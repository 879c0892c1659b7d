/*
 * Takes the current toast from `ToastContext` and gives it a position, an animation, a timer and
 * an announcement, while `Toast` draws the card. The component stays mounted while the toast is
 * closed, which lets it slide out. One effect runs the timer, and another moves the card when the
 * toast opens or closes or its resting place changes. The original and the copy share the same
 * context, so closing either closes both.
 */
import {useContext, useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import {useWindowDimensions} from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {getHiddenProps} from '#/ui/controls/getHiddenProps';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import {appIcons} from '#/ui/media/appIcons';
import {useTabBar} from '#/ui/tabs/TabBarProvider';
import {sizing, spaceWithoutUnits} from '#/ui/theme/tokens';
import Toast from './Toast';
import {ToastContext} from './useToast';

/**
 * Shared by the slide and the fade, so that both end at the same moment.
 */
const ANIMATION = {duration: 350, easing: Easing.inOut(Easing.ease)};
/** Far enough above the screen to hide even the tallest toast. */
const ABOVE_SCREEN = -150;

/**
 * Shows the current toast, which slides in and closes after its timeout. Because an open dialog
 * covers the toast, the dialog renders a copy. Only the original is announced to screen readers.
 */
export default function SmartToast({isCopy = false}: {isCopy?: boolean}) {
  const {isOpen, config, close} = useContext(ToastContext);
  const {isOpen: hasTabBar} = useTabBar();
  const insets = useSafeAreaInsets();
  const {height} = useWindowDimensions();
  const {formatMessage} = useIntl();
  const translate = useTranslateSafeMessage();

  // The timer calls the latest `close` through this event, so `close` needn't be a dependency that
  // could restart the timer.
  const closeToast = useEffectEvent(close);
  // A new `config` clears the old timer and starts another, so a replacement gets its full time.
  // If a toast with a timeout of 4000 ms replaces another one after 3000 ms, it closes at 7000 ms.
  // Without a timeout, or with 0, the toast stays until it is closed.
  useEffect(() => {
    if (!isOpen || !config.timeout) return;
    const timer = setTimeout(() => closeToast(), config.timeout);
    return () => clearTimeout(timer);
  }, [isOpen, config]);

  const isAtTop = config.position === 'top';
  const tabBarHeight = hasTabBar ? sizing(20) : 0;
  // The offset counts from the edge to which the toast is attached, and positive values move down.
  // A toast at the top therefore needs a positive offset and one at the bottom a negative one,
  // which also has to clear the tab bar.
  const visibleOffset = isAtTop
    ? insets.top + spaceWithoutUnits.xxl
    : -(insets.bottom + spaceWithoutUnits.m + tabBarHeight);
  // A toast at the bottom moves down by the whole window height, which hides it whatever its own
  // height is.
  const hiddenOffset = isAtTop ? ABOVE_SCREEN : height;
  const offset = useSharedValue(0);
  const opacity = useSharedValue(0);
  // Each slide-in starts at the screen edge, wherever the last animation ended. Without the reset,
  // a toast at the bottom would first have to travel a whole window height. Replacing an open
  // toast at the same position doesn't run this effect, so only the content changes.
  useEffect(() => {
    if (isOpen) offset.set(0);
    offset.set(withTiming(isOpen ? visibleOffset : hiddenOffset, ANIMATION));
    opacity.set(withTiming(isOpen ? 1 : 0, ANIMATION));
  }, [isOpen, visibleOffset, hiddenOffset, offset, opacity]);
  const animatedStyle = useAnimatedStyle(() => ({
    opacity: opacity.get(),
    transform: [{translateY: offset.get()}],
  }));

  const {sharedMessage, showCloseButton} = config;
  // A shared message takes precedence over `title`. It is translated during rendering.
  const title = sharedMessage ? translate({id: sharedMessage}) : config.title;
  useScreenReaderAnnouncement(isOpen && !isCopy && title, config);
  return (
    <Animated.View
      // A hidden toast must not block touches.
      pointerEvents={isOpen ? 'box-none' : 'none'}
      {...getHiddenProps(!isOpen)}
      style={[
        {position: 'absolute', left: 0, right: 0},
        isAtTop ? {top: 0} : {bottom: 0},
        animatedStyle,
      ]}
    >
      <Toast
        {...config}
        title={title}
        button={
          showCloseButton ? (
            <Button
              color="colorless"
              iconVariant="square"
              icon={appIcons.icon_close}
              accessibilityLabel={formatMessage(sharedMessages.close)}
              onPress={close}
            />
          ) : (
            config.button
          )
        }
      />
    </Animated.View>
  );
}
