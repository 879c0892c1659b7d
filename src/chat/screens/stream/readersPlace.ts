import type {NativeScrollEvent} from 'react-native';
import {sizing} from '#/ui/theme/tokens';

/** Whoever is this near the newest message still follows the conversation. */
const NEAR_END = sizing(10);

/** Where a list was when it last moved, and whether its reader follows the newest message. */
export interface ScrollPosition {
  isFollowing: boolean;
  offset: number;
  height: number;
}

export const AT_THE_END: ScrollPosition = {isFollowing: true, offset: 0, height: 0};

type Move = Pick<NativeScrollEvent, 'contentOffset' | 'contentSize' | 'layoutMeasurement'>;

/**
 * An end that moves away is no reader who leaves it. Neither is a list that moves because its content
 * has got another height, as when a link's card is lower than its placeholder.
 */
export function afterMove(
  before: ScrollPosition,
  {contentOffset, contentSize, layoutMeasurement}: Move,
) {
  const offset = contentOffset.y;
  const {height} = contentSize;
  const isNearEnd = height - layoutMeasurement.height - offset < NEAR_END;
  const isReaders = offset < before.offset && height === before.height;
  return {isFollowing: isNearEnd || (before.isFollowing && !isReaders), offset, height};
}
