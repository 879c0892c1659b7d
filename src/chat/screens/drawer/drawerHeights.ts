import {sizing} from '#/ui/theme/tokens';

export type DrawerState = 'closed' | 'half' | 'full';

/** The handle and the title bar. */
export const CLOSED_HEIGHT = sizing(18);
/** Of the screen, above the full drawer: something to press that closes it. */
const MIN_BACKDROP_HEIGHT = sizing(16);

/**
 * How much of the drawer shows in each state. A keyboard makes the half drawer grow. Android's takes
 * its height from the room instead, and half is half of the window all the same. An iPhone may tell
 * the window's height late, as after a video that was turned.
 */
export function getDrawerHeights(
  availableHeight: number,
  keyboardHeight: number,
  windowHeight = 0,
): Record<DrawerState, number> {
  const full = Math.max(CLOSED_HEIGHT, Math.floor(availableHeight - MIN_BACKDROP_HEIGHT));
  const half = Math.max(
    CLOSED_HEIGHT,
    Math.floor((Math.max(availableHeight, windowHeight) - MIN_BACKDROP_HEIGHT) / 2) +
      keyboardHeight,
  );
  return {closed: CLOSED_HEIGHT, half: Math.min(half, full), full};
}

/** Where the drawer goes when the finger lets go. Downwards is positive; no drag ends at half. */
export function getStateAfterRelease(
  state: DrawerState,
  translation: number,
  velocity: number,
): DrawerState {
  if (state === 'full') return translation < 0 ? 'full' : 'closed';
  if (state === 'closed' && translation > 0) return 'closed';
  return velocity < 0 ? 'full' : 'closed';
}
