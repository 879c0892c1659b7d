import {useEffect, useEffectEvent, useState} from 'react';
import {RequestStatus} from '#/core/requests/types';
import {MAX_EMPTY_PAGES} from '#/core/requests/useLoadAllPages';
import {hasNextPage, isFetching, type LoadingState} from './loadingState';

/** An end of a list, and what has happened there. */
interface ListEnd {
  key: string;
  /** The player has come to it. */
  isReached?: boolean;
  /** What follows it has been asked for. */
  isNextPageRequested?: boolean;
  /** The rows themselves could not be read again, and that was repeated. It asked for no more of them. */
  isRetried?: boolean;
  /** How many pages have been asked for, one after another, that brought no row to show. */
  emptyPages?: number;
}

/**
 * Asks once for what follows each end of a list, however often the list reports being there. So a
 * page that fails or brings nothing is asked for again by the player alone.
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
  // An end that is reached while the list is refreshed has its turn afterwards.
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

  // Nobody can scroll to the end of a list without rows.
  const isLoaded = loading.status === RequestStatus.Loaded && !hasFailed;
  const shouldSkipEmptyPage = rows === 0 && canLoad && isLoaded && emptyPages < MAX_EMPTY_PAGES;
  const skipEmptyPage = useEffectEvent(() => {
    updateListEnd({emptyPages: emptyPages + 1});
    void loading.loadMore?.(0);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page is followed by one more
  useEffect(() => {
    if (shouldSkipEmptyPage) skipEmptyPage();
  }, [shouldSkipEmptyPage, emptyPages]);

  return {
    loadNextPage,
    /** Once the list has been refreshed: there may be more now, and nothing new that would tell. */
    reset: () => updateListEnd({isNextPageRequested: false, isRetried: false, emptyPages: 0}),
    isNextPageRequested: isNextPageRequested || isRetried,
    needsRetry,
    /** There may be rows further on, and they are looked for. */
    isSkippingEmptyPages: shouldSkipEmptyPage,
    onEndReached() {
      if (!isReached) updateListEnd({isReached: true});
    },
  };
}
