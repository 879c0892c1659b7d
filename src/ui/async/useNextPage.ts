import {useEffect, useEffectEvent, useState} from 'react';
import {RequestStatus} from '#/core/requests/types';
import {MAX_EMPTY_PAGES} from '#/core/requests/useLoadAllPages';
import {hasNextPage, isFetching, type LoadingState} from './loadingState';

/** The current end of a list, and what has been requested there. */
interface ListEnd {
  key: string;
  /** Whether the player has scrolled to this end. */
  isReached?: boolean;
  /** Whether the next page has been requested. */
  isNextPageRequested?: boolean;
  /** Whether a failed request for the existing rows was retried, which loads no further rows. */
  isRetried?: boolean;
  /** Number of pages in a row that contained nothing to show. */
  emptyPages?: number;
}

/**
 * Requests the next page once for each end of a list, even if the list reports its end repeatedly.
 * If the page fails or is empty, only the player can request it again.
 */
export function useNextPage(loading: LoadingState, rows: number, lastKey: string) {
  const endKey = `${rows} ${lastKey}`;
  const [savedEnd, setListEnd] = useState<ListEnd>({key: endKey});
  if (savedEnd.key !== endKey) setListEnd({key: endKey});
  const {
    isReached,
    isNextPageRequested,
    isRetried,
    emptyPages = 0,
  }: ListEnd = savedEnd.key === endKey ? savedEnd : {key: endKey};

  const hasFailed = Boolean(loading.error);
  const canLoad = hasNextPage(loading) && !isFetching(loading);
  const needsRetry = canLoad && Boolean(isNextPageRequested || (isRetried && hasFailed));
  // If the player reaches the end during a refetch, the next page is requested afterwards.
  const shouldLoad = isReached && canLoad && !needsRetry;

  const updateListEnd = (changes: Partial<ListEnd>) =>
    setListEnd(previous => ({...previous, ...changes}));
  const loadNextPage = () => {
    updateListEnd(
      hasFailed && !isNextPageRequested ? {isRetried: true} : {isNextPageRequested: true},
    );
    void loading.loadMore?.(rows);
  };
  const loadNow = useEffectEvent(loadNextPage);
  useEffect(() => {
    if (shouldLoad) loadNow();
  }, [shouldLoad]);

  // A list without rows can't be scrolled to its end, so the next page is requested automatically.
  const isLoaded = loading.status === RequestStatus.Loaded && !hasFailed;
  const shouldSkipEmptyPage = rows === 0 && canLoad && isLoaded && emptyPages < MAX_EMPTY_PAGES;
  const skipEmptyPage = useEffectEvent(() => {
    updateListEnd({emptyPages: emptyPages + 1});
    void loading.loadMore?.(0);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each empty page must run the effect again
  useEffect(() => {
    if (shouldSkipEmptyPage) skipEmptyPage();
  }, [shouldSkipEmptyPage, emptyPages]);

  return {
    loadNextPage,
    /** Call this when the list is refreshed, because there may be more pages than before. */
    reset: () => updateListEnd({isNextPageRequested: false, isRetried: false, emptyPages: 0}),
    isNextPageRequested: isNextPageRequested || isRetried,
    needsRetry,
    /** Whether the list is still looking for the first page that contains rows. */
    isSkippingEmptyPages: shouldSkipEmptyPage,
    onEndReached() {
      if (!isReached) updateListEnd({isReached: true});
    },
  };
}
