import {layoutDirection} from '#/platform/layoutDirection';

const {isRightToLeft, needsManualMirroring} = layoutDirection;

/** Of a row that scrolls sideways. A tap on an iPhone's clock is for the page that it stands in. */
export const HORIZONTAL_SCROLL_PROPS = {horizontal: true, scrollsToTop: false} as const;

/**
 * Turns how far a row is scrolled from its start into its `x`, and back. In a mirrored row a phone
 * still counts from the left end, and a browser down from 0.
 */
export function getHorizontalOffset(distance: number, hiddenWidth: number): number {
  'worklet';
  if (!isRightToLeft) return distance;
  return needsManualMirroring ? -distance : hiddenWidth - distance;
}
