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
const HIDDEN_AT = -150;
const SHOWN_AFTER_MS = 3000;
const HIDDEN_AFTER_MS = 1000;

/**
 * Follows the loss of the network after a while, and its return after a shorter one. So a short
 * loss is over before it would show.
 */
function useIsShown(isOnline: boolean): boolean {
  const [isShown, setIsShown] = useState(false);
  /** The oldest first. */
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]).current;
  useEffect(() => {
    const follow = () => {
      // Changes from before this one count no more, however late they are due.
      for (const older of timers.splice(0, timers.indexOf(timer) + 1)) clearTimeout(older);
      setIsShown(!isOnline);
    };
    const timer = setTimeout(follow, isOnline ? HIDDEN_AFTER_MS : SHOWN_AFTER_MS);
    timers.push(timer);
  }, [isOnline, timers]);
  useEffect(() => () => timers.forEach(clearTimeout), [timers]);
  return isShown;
}

/** The seconds until a moment; they stand still while the device is online. */
function useSecondsCount(isOnline: boolean, end: number): number {
  const [seconds, setSeconds] = useState(0);
  const count = useEffectEvent(() =>
    setSeconds(Math.max(0, Math.floor((end - clientTimeNow()) / ONE_SECOND))),
  );
  useEffect(() => {
    if (isOnline) return undefined;
    const timer = setInterval(count, ONE_SECOND);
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
  const isShown = useIsShown(isOnline);
  // Said once: the text on screen counts seconds.
  useScreenReaderAnnouncement(isShown && formatMessage(sharedMessages.connectionLost));
  const place = useAnimatedStyle(() => ({
    opacity: withSpring(isShown ? 1 : 0),
    transform: [{translateY: withSpring(isShown ? 0 : HIDDEN_AT)}],
  }));
  const backgroundColor = getBgColor({isOnline, socketConnectionStatus});
  return (
    <Animated.View aria-hidden={!isShown} style={[styles.banner, {backgroundColor}, place]}>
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
