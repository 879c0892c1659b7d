import {sizing} from '#/ui/theme/tokens';

export type DrawerState = 'closed' | 'half' | 'full';

/** The height of the handle and title bar, which remain visible while the drawer is closed. */
export const CLOSED_HEIGHT = sizing(18);
/** The space above the fully open drawer. Pressing there closes the drawer. */
const MIN_BACKDROP_HEIGHT = sizing(16);

/**
 * Returns the drawer's visible height for each state. The half-open drawer covers half of the
 * screen, plus the keyboard. The height of the screen is the larger of two values, because either
 * can be too small: an open keyboard reduces `availableHeight` on Android, and an iPhone can report
 * an outdated `windowHeight` after a video in landscape.
 */
export function getDrawerHeights(
  availableHeight: number,
  keyboardHeight: number,
  windowHeight = 0,
): Record<DrawerState, number> {
  const full = Math.max(CLOSED_HEIGHT, Math.floor(availableHeight - MIN_BACKDROP_HEIGHT));
  const screenHeight = Math.max(availableHeight, windowHeight);
  const halfWithoutKeyboard = Math.floor((screenHeight - MIN_BACKDROP_HEIGHT) / 2);
  const half = Math.max(CLOSED_HEIGHT, halfWithoutKeyboard + keyboardHeight);
  return {closed: CLOSED_HEIGHT, half: Math.min(half, full), full};
}

/**
 * Returns the drawer's state after a drag, which never ends half-open. `translation` and `velocity`
 * are positive if the user drags downwards.
 */
export function getStateAfterRelease(
  state: DrawerState,
  translation: number,
  velocity: number,
): DrawerState {
  if (state === 'full') return translation < 0 ? 'full' : 'closed';
  if (state === 'closed' && translation > 0) return 'closed';
  return velocity < 0 ? 'full' : 'closed';
}
