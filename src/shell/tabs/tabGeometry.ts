/** How much of its tab the indicator spans. */
export const INDICATOR_WIDTH_RATIO = 0.6;

/** Where the indicator stands so that it is centred over a tab. */
export function getIndicatorOffset(index: number, itemWidth: number, isRTL: boolean): number {
  'worklet';
  return itemWidth * (index + (1 - INDICATOR_WIDTH_RATIO) / 2) * (isRTL ? -1 : 1);
}

/** Where the layer of a tab stands: in place when focused, else aside and invisible. */
export function getTabScreenPosition(index: number, focusedIndex: number, width: number) {
  const direction = Math.sign(index - focusedIndex);
  return {offset: (direction * width) / 6, opacity: direction === 0 ? 1 : 0};
}
