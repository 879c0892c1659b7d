import {sizing} from '#/ui/theme/tokens';

export type DrawerState = 'closed' | 'half' | 'full';

/** The handle and the title bar. */
export const CLOSED_HEIGHT = sizing(18);
/** Of the screen, above the full drawer: something to press that closes it. */
const LEFT_FREE = sizing(16);

/**
 * How much of the drawer shows in each state. A keyboard makes the half drawer grow. Android's takes
 * its height from the room instead, and half is half of the window all the same. An iPhone may tell
 * the window's height late, as after a video that was turned.
 */
export function drawerHeights(
  room: number,
  keyboard: number,
  window = 0,
): Record<DrawerState, number> {
  const full = Math.max(CLOSED_HEIGHT, Math.floor(room - LEFT_FREE));
  const half = Math.max(
    CLOSED_HEIGHT,
    Math.floor((Math.max(room, window) - LEFT_FREE) / 2) + keyboard,
  );
  return {closed: CLOSED_HEIGHT, half: Math.min(half, full), full};
}

/** Where the drawer goes when the finger lets go. Downwards is positive; no drag ends at half. */
export function afterRelease(
  state: DrawerState,
  translation: number,
  velocity: number,
): DrawerState {
  if (state === 'full') return translation < 0 ? 'full' : 'closed';
  if (state === 'closed' && translation > 0) return 'closed';
  return velocity < 0 ? 'full' : 'closed';
}
