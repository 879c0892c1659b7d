import {NavigationContext} from '@react-navigation/native';
import {type ContextType, use, useEffect, useEffectEvent, useRef} from 'react';
import type {RequestOptions} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {getRefetchDelay} from '#/core/time/backoff';
import {selectPollTickCount, selectResumeCount} from './resumeCount';

const REFETCH_AFTER_RESUME: RequestOptions = {force: true, isBackground: true};
// What fails has pauses of its own.
const POLL: RequestOptions = {force: false, forceNew: false, staleTime: 0, isBackground: true};
const RETRY_FAILED: RequestOptions = {...POLL, staleTime: Infinity};

/** Acts now, or once the screen is in front. What stands on no screen always is. */
function runWhenFocused(screen: ContextType<typeof NavigationContext>, callback: () => void) {
  if (!screen || screen.isFocused()) {
    callback();
    return undefined;
  }
  const unsubscribe = screen.addListener('focus', () => {
    unsubscribe();
    callback();
  });
  return unsubscribe;
}

interface BackgroundRefetchOptions {
  /** It changes by what is pushed. */
  isLive?: boolean;
  shouldPollFast?: boolean;
  /** How often in a row the last reads have failed. */
  failureCount?: number;
}

/**
 * Reads again, unasked, what a view in front shows: after each gap, at a steady pace while nothing can
 * be pushed, and ever less often what has failed. For what a held answer will do for at first: a binding
 * that takes none does this by itself.
 */
export function useBackgroundRefetch(
  refetch: (options: RequestOptions) => unknown,
  {isLive = true, shouldPollFast, failureCount = 0}: BackgroundRefetchOptions = {},
): void {
  const screen = use(NavigationContext);
  const resumeCount = useAppSelector(state => (isLive ? selectResumeCount(state) : 0));
  const pollTickCount = useAppSelector(state =>
    isLive ? selectPollTickCount(state, shouldPollFast) : 0,
  );
  const handled = useRef({resumeCount, pollTickCount});
  const refetchNow = useEffectEvent((options: RequestOptions) => {
    handled.current = {resumeCount, pollTickCount};
    refetch(options);
  });

  const refetchIfDue = useEffectEvent(() => {
    const hasResumed = resumeCount > handled.current.resumeCount;
    if (!hasResumed && pollTickCount <= handled.current.pollTickCount) return undefined;
    return runWhenFocused(screen, () => refetchNow(hasResumed ? REFETCH_AFTER_RESUME : POLL));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: these say when to look
  useEffect(() => refetchIfDue(), [resumeCount, pollTickCount]);

  useEffect(() => {
    if (!failureCount) return;
    let unsubscribe: (() => void) | undefined;
    const timer = setTimeout(
      () => {
        unsubscribe = runWhenFocused(screen, () => refetchNow(RETRY_FAILED));
      },
      getRefetchDelay(failureCount - 1),
    );
    return () => {
      clearTimeout(timer);
      unsubscribe?.();
    };
  }, [failureCount, screen]);
}
