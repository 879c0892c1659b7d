import {SCROLL_DISTANCE} from './scrolling';

/** How a cover moves: the page's colour covers it on the way up, pulling down enlarges it. */
export function getCoverTransform(scroll: number) {
  'worklet';
  return {
    fade: Math.min(Math.max(scroll / SCROLL_DISTANCE, 0), 1),
    scale: scroll < 0 ? 1 - scroll / (5 * SCROLL_DISTANCE) : 1,
    translateY: scroll / 1.2,
  };
}
