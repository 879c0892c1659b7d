import {Extrapolation, interpolate} from 'react-native-reanimated';
import {useTextScale} from '#/platform/textScale';
import {sizing} from '#/ui/theme/tokens';

export const HEADER_SIZE = sizing(26);
/**
 * The height of the tabs. It grows with the system's text size, so that the tabs never cover the
 * names of the factions.
 */
export const useTabsHeight = () => sizing(6) * useTextScale();

const HEADER_MARGIN = sizing(4);
const COLLAPSE_DELAY_DISTANCE = 20;
const OVERSCROLL = 75;

/** Returns the content's top padding for a header of this height, including tabs and banner. */
export const getContentInset = (height: number): number => height + HEADER_MARGIN;

/** Returns about 0 at rest, 1 if the header is collapsed, and -1 if it is pulled down. */
export function getCollapseProgress(scrollOffset: number, height: number): number {
  'worklet';
  const collapseDistance = height + COLLAPSE_DELAY_DISTANCE;
  const offset = scrollOffset - height - HEADER_MARGIN;
  return interpolate(
    offset,
    [-collapseDistance - OVERSCROLL, -collapseDistance, collapseDistance + OVERSCROLL],
    [-1, 0, 1],
    Extrapolation.CLAMP,
  );
}
