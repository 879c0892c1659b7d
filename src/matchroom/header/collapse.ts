import {Extrapolation, interpolate} from 'react-native-reanimated';
import {useTextScale} from '#/platform/textScale';
import {sizing} from '#/ui/theme/tokens';

export const HEADER_SIZE = sizing(26);
/** Enough for the names above the tabs, however large. */
export const useTabsHeight = () => sizing(6) * useTextScale();

const GAP_BELOW = sizing(4);
const COLLAPSE_LEAD = 20;
const OVERSCROLL = 75;

/** Where the content begins under a header of this height, with its tabs and its banner. */
export const contentInsetOf = (height: number): number => height + GAP_BELOW;

/** About 0 at rest, 1 when the header is collapsed, and -1 when it is pulled down. */
export function collapseProgress(scrolled: number, height: number): number {
  'worklet';
  const span = height + COLLAPSE_LEAD;
  const offset = scrolled - height - GAP_BELOW;
  return interpolate(
    offset,
    [-span - OVERSCROLL, -span, span + OVERSCROLL],
    [-1, 0, 1],
    Extrapolation.CLAMP,
  );
}
