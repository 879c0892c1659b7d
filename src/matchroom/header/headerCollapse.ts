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
const COLLAPSE_MARGIN = 20;
const OVERSCROLL = 75;

/**
 * Returns the top padding that the content needs below the header. `headerHeight` includes the tabs
 * and the banner.
 */
export const getContentInset = (headerHeight: number): number => headerHeight + HEADER_MARGIN;

/**
 * Returns how far the header is collapsed: about 0 before the player scrolls, 1 if the header is
 * completely collapsed, and -1 if the player pulls the content down.
 */
export function getCollapseProgress(scrollOffset: number, headerHeight: number): number {
  'worklet';
  // How far the content's start is above the top of the screen. Negative if it is below the top.
  const contentOffset = scrollOffset - headerHeight - HEADER_MARGIN;
  const expandedOffset = -headerHeight - COLLAPSE_MARGIN;
  const pulledDownOffset = expandedOffset - OVERSCROLL;
  const collapsedOffset = -pulledDownOffset;
  return interpolate(
    contentOffset,
    [pulledDownOffset, expandedOffset, collapsedOffset],
    [-1, 0, 1],
    Extrapolation.CLAMP,
  );
}
