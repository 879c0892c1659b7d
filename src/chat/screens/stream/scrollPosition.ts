import type {NativeScrollEvent} from 'react-native';
import {sizing} from '#/ui/theme/tokens';

/**
 * If the user is within this distance from the end, the list scrolls to new messages automatically.
 */
const NEAR_END_DISTANCE = sizing(10);

/** The list's last known position, and whether it scrolls to new messages automatically. */
export interface ScrollPosition {
  isFollowingNewest: boolean;
  offset: number;
  height: number;
}

export const INITIAL_SCROLL_POSITION: ScrollPosition = {
  isFollowingNewest: true,
  offset: 0,
  height: 0,
};

type ScrollMetrics = Pick<NativeScrollEvent, 'contentOffset' | 'contentSize' | 'layoutMeasurement'>;

/**
 * Returns the list's position after a scroll event. The list stops following the newest message
 * only if the user scrolls up. Other causes don't count: new messages increase the distance from
 * the end, and the offset shrinks with the content, for example when a link preview is smaller than
 * its placeholder.
 */
export function getNextScrollPosition(
  previous: ScrollPosition,
  {contentOffset, contentSize, layoutMeasurement}: ScrollMetrics,
) {
  const offset = contentOffset.y;
  const {height} = contentSize;
  const isNearEnd = height - layoutMeasurement.height - offset < NEAR_END_DISTANCE;
  const isScrolledUpByUser = offset < previous.offset && height === previous.height;
  return {
    isFollowingNewest: isNearEnd || (previous.isFollowingNewest && !isScrolledUpByUser),
    offset,
    height,
  };
}
