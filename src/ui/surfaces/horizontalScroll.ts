import {layoutDirection} from '#/platform/layoutDirection';

const {isRightToLeft, needsManualMirroring} = layoutDirection;

/**
 * Props for lists that scroll horizontally. If these lists had `scrollsToTop`, a tap on the iOS
 * status bar would no longer scroll the page to the top.
 */
export const HORIZONTAL_SCROLL_PROPS = {horizontal: true, scrollsToTop: false} as const;

/**
 * Returns the scroll offset `x` of a list. `distance` is how far the list is scrolled from its
 * start. The two values differ in right-to-left layouts: phones measure `x` from the left end of
 * the list, and browsers use negative values. `hiddenWidth` is the greatest possible distance. To
 * convert `x` back to the distance, pass `x` as `distance`.
 */
export function getHorizontalOffset(distance: number, hiddenWidth: number): number {
  'worklet';
  if (!isRightToLeft) return distance;
  return needsManualMirroring ? -distance : hiddenWidth - distance;
}
