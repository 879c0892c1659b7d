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
 * Follows the loss of the network after a while, and its return after a shorter one. So a short
 * loss is over before it would show.
 */
function useIsWarningVisible(isOnline: boolean): boolean {
  const [isVisible, setIsVisible] = useState(false);
  /** The oldest first. */
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]).current;
  useEffect(() => {
    const updateVisibility = () => {
      // Changes from before this one count no more, however late they are due.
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

/** The seconds until a moment; they stand still while the device is online. */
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

/** Slides in over every screen while the device has no network. */
export function ConnectionWarning() {
  const {formatMessage} = useIntl();
  const isOnline = useAppSelector(selectIsOnline);
  const socketConnectionStatus = useAppSelector(selectCurrentState);
  const secondsCount = useSecondsCount(isOnline, useAppSelector(selectNextRetry));
  const isVisible = useIsWarningVisible(isOnline);
  // Said once: the text on screen counts seconds.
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
