import {NavigationContext} from '@react-navigation/native';
import {type ContextType, use, useEffect, useEffectEvent, useRef} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import type {RequestOptions} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {getRefetchDelay} from '#/core/time/backoff';
import {selectPollTickCount, selectResumeCount} from './resumeCount';

/** Always sends a request, because cached data might be outdated after a disconnection. */
const REFETCH_AFTER_RESUME: RequestOptions = {force: true, isBackground: true};
/**
 * Refetches even recently loaded data, because `staleTime` is 0. `force` must stay off, because
 * forced requests would ignore the growing delays after failures.
 */
const POLL: RequestOptions = {force: false, forceNew: false, staleTime: 0, isBackground: true};
/** Repeats failed requests, but never refetches loaded data, because `staleTime` is infinite. */
const RETRY_FAILED: RequestOptions = {...POLL, staleTime: Infinity};

/** Runs the callback when the screen is focused, or immediately for a view without a screen. */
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
  /**
   * Whether to refetch after a disconnection, and to poll while there is no realtime connection.
   */
  shouldStayCurrent?: boolean;
  shouldPollFast?: boolean;
  /** The number of failed requests since the last successful one. */
  failureCount?: number;
}

/**
 * Refetches the data of a focused screen in the background: after a disconnection, regularly while
 * there is no realtime connection, and with growing delays after failures. Request hooks that
 * bypass the cache already do this, so only call this hook for other data.
 */
export function useBackgroundRefetch(
  refetch: (options: RequestOptions) => unknown,
  {shouldStayCurrent = true, shouldPollFast, failureCount = 0}: BackgroundRefetchOptions = {},
): void {
  const screen = use(NavigationContext);
  const resumeCount = useAppSelector(state => (shouldStayCurrent ? selectResumeCount(state) : 0));
  const pollTickCount = useAppSelector(state =>
    shouldStayCurrent ? selectPollTickCount(state, shouldPollFast) : 0,
  );
  const {getState} = useStore<RootState>();
  // `pollTickCount` also grows when the options change. That isn't a poll, so compare it with the
  // store's count of all ticks.
  const getCounts = () => ({resumeCount, pollTickCount: getState().pollTickCount});
  // The counts at the last refetch. If a count has grown since then, the data is outdated.
  const handledCounts = useRef(getCounts());
  const refetchNow = useEffectEvent((options: RequestOptions) => {
    handledCounts.current = getCounts();
    refetch({...options, shouldPollFast});
  });

  const refetchIfDue = useEffectEvent(() => {
    const hasResumed = resumeCount > handledCounts.current.resumeCount;
    const isPollDue = pollTickCount > handledCounts.current.pollTickCount;
    if (!hasResumed && !isPollDue) return undefined;
    return runWhenFocused(screen, () => refetchNow(hasResumed ? REFETCH_AFTER_RESUME : POLL));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both counts only trigger the effect
  useEffect(() => refetchIfDue(), [resumeCount, pollTickCount]);

  useEffect(() => {
    if (!failureCount) return;
    let unsubscribe: (() => void) | undefined;
    const timer = setTimeout(
      () => {
        unsubscribe = runWhenFocused(screen, () => refetchNow(RETRY_FAILED));
      },
      getRefetchDelay(failureCount - 1, shouldPollFast),
    );
    return () => {
      clearTimeout(timer);
      unsubscribe?.();
    };
  }, [failureCount, screen, shouldPollFast]);
}
