import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet} from 'react-native';
import Animated, {useAnimatedStyle, withSpring} from 'react-native-reanimated';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppSelector} from '#/core/store/hooks';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Text from '#/ui/text/Text';
import {selectCurrentState, selectNextRetry} from './chatConnection';
import {getBgColor, getMessage} from './warning';

const {ONE_SECOND} = IN_MILLISECONDS;
const HIDDEN_OFFSET = -150;
const SHOW_DELAY_MS = 3000;
const HIDE_DELAY_MS = 1000;

/**
 * Returns whether to show the warning. The warning appears only after a delay, so that a short
 * disconnection doesn't show it.
 */
function useIsWarningVisible(isOnline: boolean): boolean {
  const [isVisible, setIsVisible] = useState(false);
  /** The timers of pending changes, from oldest to newest. */
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]).current;
  useEffect(() => {
    const updateVisibility = () => {
      // Cancel the timers of older changes, because they must not override this change.
      for (const olderTimer of timers.splice(0, timers.indexOf(timer) + 1))
        clearTimeout(olderTimer);
      setIsVisible(!isOnline);
    };
    const timer = setTimeout(updateVisibility, isOnline ? HIDE_DELAY_MS : SHOW_DELAY_MS);
    timers.push(timer);
  }, [isOnline, timers]);
  useEffect(() => () => timers.forEach(clearTimeout), [timers]);
  return isVisible;
}

/** Returns the seconds until `endTime`. Updates only while the device is offline. */
function useSecondsCount(isOnline: boolean, endTime: number): number {
  const [seconds, setSeconds] = useState(0);
  const updateSeconds = useEffectEvent(() =>
    setSeconds(Math.max(0, Math.floor((endTime - clientTimeNow()) / ONE_SECOND))),
  );
  useEffect(() => {
    if (isOnline) return undefined;
    const timer = setInterval(updateSeconds, ONE_SECOND);
    return () => clearInterval(timer);
  }, [isOnline]);
  return seconds;
}

/** A banner that covers the top of all screens while the device is offline. */
export function ConnectionWarning() {
  const {formatMessage} = useIntl();
  const isOnline = useAppSelector(selectIsOnline);
  const socketConnectionStatus = useAppSelector(selectCurrentState);
  const secondsCount = useSecondsCount(isOnline, useAppSelector(selectNextRetry));
  const isVisible = useIsWarningVisible(isOnline);
  // Announce this only once. The visible text changes every second, and a screen reader would
  // announce every change.
  useScreenReaderAnnouncement(isVisible && formatMessage(sharedMessages.connectionLost));
  const slideStyle = useAnimatedStyle(() => ({
    opacity: withSpring(isVisible ? 1 : 0),
    transform: [{translateY: withSpring(isVisible ? 0 : HIDDEN_OFFSET)}],
  }));
  const backgroundColor = getBgColor({isOnline, socketConnectionStatus});
  return (
    <Animated.View aria-hidden={!isVisible} style={[styles.banner, {backgroundColor}, slideStyle]}>
      <OptimizedSafeAreaView disableBottomSafeArea style={styles.text}>
        <Text size="small">
          {formatMessage(getMessage(isOnline, socketConnectionStatus, secondsCount), {
            secondsCount,
          })}
        </Text>
      </OptimizedSafeAreaView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  banner: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  text: {marginBottom: 2},
});
