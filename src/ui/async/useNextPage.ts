import {useEffect, useEffectEvent, useState} from 'react';
import {RequestStatus} from '#/core/requests/types';
import {MAX_EMPTY_PAGES} from '#/core/requests/useLoadAllPages';
import {hasNextPage, isFetching, type LoadingState} from './loadingState';

/** An end of a list, and what has happened there. */
interface ListEnd {
  end: string;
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
  const end = `${rows} ${lastKey}`;
  const [kept, setPlace] = useState<ListEnd>({end});
  if (kept.end !== end) setPlace({end});
  const {
    isReached,
    isNextPageRequested,
    isRetried,
    emptyPages = 0,
  }: ListEnd = kept.end === end ? kept : {end};

  const hasFailed = Boolean(loading.error);
  const canAsk = hasNextPage(loading) && !isFetching(loading);
  const needsRetry = canAsk && Boolean(isNextPageRequested || (isRetried && hasFailed));
  // An end that is reached while the list is refreshed has its turn afterwards.
  const isDue = isReached && canAsk && !needsRetry;

  const note = (what: Partial<ListEnd>) => setPlace(known => ({...known, ...what}));
  const loadNextPage = () => {
    note(hasFailed && !isNextPageRequested ? {isRetried: true} : {isNextPageRequested: true});
    void loading.loadMore?.(rows);
  };
  const askNow = useEffectEvent(loadNextPage);
  useEffect(() => {
    if (isDue) askNow();
  }, [isDue]);

  // Nobody can scroll to the end of a list without rows.
  const isLoaded = loading.status === RequestStatus.Loaded && !hasFailed;
  const isNextDue = rows === 0 && canAsk && isLoaded && emptyPages < MAX_EMPTY_PAGES;
  const skipEmptyPage = useEffectEvent(() => {
    note({emptyPages: emptyPages + 1});
    void loading.loadMore?.(0);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page is followed by one more
  useEffect(() => {
    if (isNextDue) skipEmptyPage();
  }, [isNextDue, emptyPages]);

  return {
    loadNextPage,
    /** Once the list has been refreshed: there may be more now, and nothing new that would tell. */
    reset: () => note({isNextPageRequested: false, isRetried: false, emptyPages: 0}),
    isNextPageRequested: isNextPageRequested || isRetried,
    needsRetry,
    /** There may be rows further on, and they are looked for. */
    isSkippingEmptyPages: isNextDue,
    onEndReached() {
      if (!isReached) note({isReached: true});
    },
  };
}
