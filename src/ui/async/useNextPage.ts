import {useEffect, useEffectEvent, useState} from 'react';
import {RequestStatus} from '#/core/requests/types';
import {MAX_EMPTY_PAGES} from '#/core/requests/useLoadAllPages';
import {hasNextPage, isFetching, type LoadingState} from './loadingState';

/** What has happened at the end of a list since the last rows were added. */
interface ListEnd {
  key: string;
  /** Whether the player has scrolled to the last row. */
  isReached?: boolean;
  /**
   * Whether the last request was for the next page or, after an error, for the existing rows again.
   */
  lastRequest?: 'nextPage' | 'existingRows';
  /** Number of consecutive pages without visible rows. */
  emptyPages?: number;
}

/**
 * Remembers what happened at the end of a list, such as a failed page. The state is reset when
 * `key` changes, because the list has new rows then.
 */
function useListEnd(key: string) {
  const [savedEnd, setListEnd] = useState<ListEnd>({key});
  const isNewEnd = savedEnd.key !== key;
  if (isNewEnd) setListEnd({key});
  const listEnd: ListEnd = isNewEnd ? {key} : savedEnd;
  const updateListEnd = (changes: Partial<ListEnd>) =>
    setListEnd(previous => ({...previous, ...changes}));
  return [listEnd, updateListEnd] as const;
}

/**
 * Requests the next page when the player reaches the end of a list. If the request fails or returns
 * no new rows, the player must scroll again or press the button below the list.
 */
export function useNextPage(request: LoadingState, rowCount: number, lastRowKey: string) {
  const [listEnd, updateListEnd] = useListEnd(`${rowCount} ${lastRowKey}`);
  const {isReached, lastRequest, emptyPages = 0} = listEnd;

  const hasFailed = Boolean(request.error);
  const canLoad = hasNextPage(request) && !isFetching(request);
  const hasFailedAgain = lastRequest === 'existingRows' && hasFailed;
  // New rows reset `lastRequest`. If it is still set, the last request failed or brought no new
  // rows.
  const needsRetry = canLoad && (lastRequest === 'nextPage' || hasFailedAgain);
  // If the player reaches the end during a refetch, request the next page after the refetch.
  const shouldLoad = isReached && canLoad && !needsRetry;

  const loadNextPage = () => {
    const isRetryingRows = hasFailed && lastRequest !== 'nextPage';
    updateListEnd({lastRequest: isRetryingRows ? 'existingRows' : 'nextPage'});
    void request.loadMore?.(rowCount);
  };
  const loadReachedPage = useEffectEvent(loadNextPage);
  useEffect(() => {
    if (shouldLoad) loadReachedPage();
  }, [shouldLoad]);

  // A list without rows can't be scrolled to its end, so the next page is requested automatically.
  const isLoaded = request.status === RequestStatus.Loaded && !hasFailed;
  const shouldSkipEmptyPage = rowCount === 0 && canLoad && isLoaded && emptyPages < MAX_EMPTY_PAGES;
  const skipEmptyPage = useEffectEvent(() => {
    updateListEnd({emptyPages: emptyPages + 1});
    void request.loadMore?.(0);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each empty page must run the effect again
  useEffect(() => {
    if (shouldSkipEmptyPage) skipEmptyPage();
  }, [shouldSkipEmptyPage, emptyPages]);

  return {
    loadNextPage,
    /**
     * Call this when the player refreshes the list. Afterwards, the next page is requested
     * automatically, even if it failed or was empty before.
     */
    reset: () => updateListEnd({lastRequest: undefined, emptyPages: 0}),
    hasRequestedMore: lastRequest !== undefined,
    needsRetry,
    /** Whether the list is still looking for the first page that contains rows. */
    isSkippingEmptyPages: shouldSkipEmptyPage,
    onEndReached() {
      if (!isReached) updateListEnd({isReached: true});
    },
  };
}
