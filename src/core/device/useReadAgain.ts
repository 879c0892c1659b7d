import {NavigationContext} from '@react-navigation/native';
import {type ContextType, use, useEffect, useEffectEvent, useRef} from 'react';
import type {RequestOptions} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {pauseAfterFailure} from '#/core/time/decayer';
import {selectGapCount, selectSilentBeats} from './gaps';

const AFTER_GAP: RequestOptions = {force: true, quiet: true};
// What fails has pauses of its own.
const AT_A_BEAT: RequestOptions = {force: false, anew: false, staleTime: 0, quiet: true};
const WHAT_HAS_FAILED: RequestOptions = {...AT_A_BEAT, staleTime: Infinity};

/** Acts now, or once the screen is in front. What stands on no screen always is. */
function whenInFront(screen: ContextType<typeof NavigationContext>, act: () => void) {
  if (!screen || screen.isFocused()) {
    act();
    return undefined;
  }
  const stop = screen.addListener('focus', () => {
    stop();
    act();
  });
  return stop;
}

interface Followed {
  /** It changes by what is pushed. */
  isFollowed?: boolean;
  isUrgent?: boolean;
  /** How often in a row the last reads have failed. */
  failures?: number;
}

/**
 * Reads again, unasked, what a view in front shows: after each gap, at a steady pace while nothing can
 * be pushed, and ever less often what has failed. For what a held answer will do for at first: a binding
 * that takes none does this by itself.
 */
export function useReadAgain(
  read: (options: RequestOptions) => unknown,
  {isFollowed = true, isUrgent, failures = 0}: Followed = {},
): void {
  const screen = use(NavigationContext);
  const gaps = useAppSelector(state => (isFollowed ? selectGapCount(state) : 0));
  const beats = useAppSelector(state => (isFollowed ? selectSilentBeats(state, isUrgent) : 0));
  const seen = useRef({gaps, beats});
  const readNow = useEffectEvent((options: RequestOptions) => {
    seen.current = {gaps, beats};
    read(options);
  });

  const catchUp = useEffectEvent(() => {
    const isGap = gaps > seen.current.gaps;
    if (!isGap && beats <= seen.current.beats) return undefined;
    return whenInFront(screen, () => readNow(isGap ? AFTER_GAP : AT_A_BEAT));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: these say when to look
  useEffect(() => catchUp(), [gaps, beats]);

  useEffect(() => {
    if (!failures) return;
    let stop: (() => void) | undefined;
    const timer = setTimeout(
      () => {
        stop = whenInFront(screen, () => readNow(WHAT_HAS_FAILED));
      },
      pauseAfterFailure(failures - 1),
    );
    return () => {
      clearTimeout(timer);
      stop?.();
    };
  }, [failures, screen]);
}
