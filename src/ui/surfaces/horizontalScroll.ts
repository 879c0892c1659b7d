import {layoutDirection} from '#/platform/layoutDirection';

const {isRightToLeft, needsManualMirroring} = layoutDirection;

/**
 * Props for lists that scroll horizontally. If they had `scrollsToTop`, a tap on the iOS status bar
 * would no longer scroll the page to the top.
 */
export const HORIZONTAL_SCROLL_PROPS = {horizontal: true, scrollsToTop: false} as const;

/**
 * Converts the distance that a list has scrolled from its start to its scroll offset `x`, or back.
 * In right-to-left layouts, phones measure `x` from the left end, and browsers use negative values.
 */
export function getHorizontalOffset(distance: number, hiddenWidth: number): number {
  'worklet';
  if (!isRightToLeft) return distance;
  return needsManualMirroring ? -distance : hiddenWidth - distance;
}
