import {useEffect, useRef, useState, type WheelEvent} from 'react';
import {
  RefreshControl as PlatformRefreshControl,
  type RefreshControlProps,
  View,
} from 'react-native';
import {isDesktop} from '#/platform/desktop';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';

/** Without a new event for this long, the player has stopped turning the wheel. */
const PAUSE_MS = 200;
/** Shorter turns, in pixels, are ignored, because a finger on a touchpad never rests completely. */
const MIN_DISTANCE = 20;
/** Each notch of a slowly turned wheel would otherwise refresh the list. */
const MIN_REFRESH_INTERVAL_MS = 2000;
/** How long the spinner stays after the list is up to date. Otherwise, it would only flash. */
const SPINNER_DELAY_MS = 500;

const SpinnerBox = styled.View`
  position: absolute;
  align-self: center;
  padding: ${space.s};
  margin-top: ${space.s};
  border-radius: ${sizing(4)}px;
  background-color: ${theme.alt1};
  pointer-events: none;
`;

/** Whether neither the list nor a list inside it can scroll up below the mouse. */
function isAtTop({target, currentTarget}: WheelEvent): boolean {
  let element = target as Element | null;
  while (element && element !== currentTarget && element.scrollTop <= 0) {
    element = element.parentElement;
  }
  return element === currentTarget;
}

/** Calls `onRefresh` when the player turns the wheel up while the list is at its top. */
function useWheelRefresh(onRefresh: () => void) {
  const turn = useRef({lastEventTime: 0, distance: 0, canRefresh: false});
  const lastRefreshTime = useRef(-Infinity);
  return (event: WheelEvent) => {
    const {deltaX, deltaY, ctrlKey, shiftKey, timeStamp} = event;
    // With Shift, the wheel scrolls sideways, but Firefox still reports a vertical distance.
    if (ctrlKey || shiftKey || Math.abs(deltaX) > Math.abs(deltaY)) return;
    // A turn that scrolls the list to its top doesn't refresh the list.
    if (timeStamp - turn.current.lastEventTime > PAUSE_MS) {
      turn.current = {lastEventTime: 0, distance: 0, canRefresh: isAtTop(event)};
    }
    turn.current.lastEventTime = timeStamp;
    turn.current.distance -= deltaY;
    if (!turn.current.canRefresh || turn.current.distance < MIN_DISTANCE) return;
    turn.current.canRefresh = false;
    if (timeStamp - lastRefreshTime.current < MIN_REFRESH_INTERVAL_MS) return;
    lastRefreshTime.current = timeStamp;
    onRefresh();
  };
}

/**
 * The list inside this view is refreshed when the player turns the wheel up at its top, because a
 * mouse can't pull the list.
 */
function WheelRefreshControl({
  refreshing,
  onRefresh,
  progressViewOffset,
  style,
  children,
}: RefreshControlProps) {
  const [isSpinnerVisible, setIsSpinnerVisible] = useState(false);
  if (refreshing && !isSpinnerVisible) setIsSpinnerVisible(true);
  useEffect(() => {
    if (refreshing) return;
    const timer = setTimeout(() => setIsSpinnerVisible(false), SPINNER_DELAY_MS);
    return () => clearTimeout(timer);
  }, [refreshing]);
  const onWheel = useWheelRefresh(() => {
    if (!refreshing) onRefresh?.();
  });
  return (
    <View {...{onWheel}} style={style}>
      {children}
      {isSpinnerVisible && (
        <SpinnerBox style={{top: progressViewOffset}}>
          <ProgressIndicator />
        </SpinnerBox>
      )}
    </View>
  );
}

export const RefreshControl = isDesktop ? WheelRefreshControl : PlatformRefreshControl;
