/** The width of the line above the focused tab, relative to the width of a tab. */
export const INDICATOR_WIDTH_RATIO = 0.6;

/** Returns the horizontal offset that centers the line above the focused tab. */
export function getIndicatorOffset(index: number, itemWidth: number, isRTL: boolean): number {
  'worklet';
  return itemWidth * (index + (1 - INDICATOR_WIDTH_RATIO) / 2) * (isRTL ? -1 : 1);
}

/**
 * Returns the position of a tab's screen. Hidden screens are shifted towards their tab, so that
 * they slide in from that side.
 */
export function getTabScreenPosition(index: number, focusedIndex: number, width: number) {
  const direction = Math.sign(index - focusedIndex);
  return {offset: (direction * width) / 6, opacity: direction === 0 ? 1 : 0};
}
