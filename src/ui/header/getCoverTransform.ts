import {SCROLL_DISTANCE} from './scrolling';

/**
 * Returns how a cover image changes as its page scrolls: it fades into the background, and grows
 * when the page is pulled down.
 */
export function getCoverTransform(scroll: number) {
  'worklet';
  return {
    fade: Math.min(Math.max(scroll / SCROLL_DISTANCE, 0), 1),
    scale: scroll < 0 ? 1 - scroll / (5 * SCROLL_DISTANCE) : 1,
    translateY: scroll / 1.2,
  };
}
