import type {NativeScrollEvent} from 'react-native';
import {sizing} from '#/ui/theme/tokens';

/** Whoever is this near the newest message still follows the conversation. */
const NEAR_END_DISTANCE = sizing(10);

/** Where a list was when it last moved, and whether its reader follows the newest message. */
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
 * An end that moves away is no reader who leaves it. Neither is a list that moves because its content
 * has got another height, as when a link's card is lower than its placeholder.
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
