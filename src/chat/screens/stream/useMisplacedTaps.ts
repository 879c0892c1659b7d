import {useEffect, useEffectEvent, useRef} from 'react';

/**
 * For this long after a new message, a tap probably hits the wrong row. In a busy chat, a longer
 * time would make half of all taps fail.
 */
const MISPLACED_TAPS_MS = 200;

interface Options {
  /** The ID of the last row. Undefined until the first messages are loaded. */
  newestId: string | number | undefined;
  isFollowingNewest: () => boolean;
}

/**
 * Detects taps that probably hit another message than the user meant, because a new message has
 * just moved the list. Only uses refs, because a state would render the list again.
 */
export function useMisplacedTaps({newestId, isFollowingNewest}: Options) {
  const previousId = useRef<Options['newestId']>(undefined);
  const lastMoveTime = useRef(-Infinity);
  const lastTouchTime = useRef(-Infinity);
  const trackMove = useEffectEvent(() => {
    if (previousId.current !== undefined && isFollowingNewest())
      lastMoveTime.current = performance.now();
    previousId.current = newestId;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: must run after each new message
  useEffect(() => trackMove(), [newestId]);

  const isSoonAfterMove = (time: number) =>
    time >= lastMoveTime.current && time < lastMoveTime.current + MISPLACED_TAPS_MS;
  return {
    onTouchStart() {
      lastTouchTime.current = performance.now();
    },
    // Browsers send a tap to the row where the touch ends, so also check whether the list has moved
    // during the touch.
    isTapMisplaced: () =>
      isSoonAfterMove(lastTouchTime.current) || isSoonAfterMove(performance.now()),
  };
}
