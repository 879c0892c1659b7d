/** How much of its tab the indicator spans. */
export const INDICATOR_SHARE = 0.6;

/** Where the indicator stands so that it is centred over a tab. */
export function indicatorOffset(index: number, itemWidth: number, isRTL: boolean): number {
  'worklet';
  return itemWidth * (index + (1 - INDICATOR_SHARE) / 2) * (isRTL ? -1 : 1);
}

/** Where the layer of a tab stands: in place when focused, else aside and invisible. */
export function layerPlace(index: number, focusedIndex: number, width: number) {
  const side = Math.sign(index - focusedIndex);
  return {offset: (side * width) / 6, opacity: side === 0 ? 1 : 0};
}
