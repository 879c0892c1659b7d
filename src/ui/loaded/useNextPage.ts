import {useEffect, useEffectEvent, useState} from 'react';
import {RequestStatus} from '#/core/requests/types';
import {MOST_BARREN_PAGES} from '#/core/requests/useAllPages';
import {hasNextPage, isBusy, type Loading} from './loading';

/** An end of a list, and what has happened there. */
interface Place {
  end: string;
  /** The player has come to it. */
  isReached?: boolean;
  /** What follows it has been asked for. */
  isAsked?: boolean;
  /** The rows themselves could not be read again, and that was repeated. It asked for no more of them. */
  isRepeated?: boolean;
  /** How many pages have been asked for, one after another, that brought no row to show. */
  barren?: number;
}

/**
 * Asks once for what follows each end of a list, however often the list reports being there. So a
 * page that fails or brings nothing is asked for again by the player alone.
 */
export function useNextPage(loading: Loading, rows: number, lastKey: string) {
  const end = `${rows} ${lastKey}`;
  const [kept, setPlace] = useState<Place>({end});
  if (kept.end !== end) setPlace({end});
  const {isReached, isAsked, isRepeated, barren = 0}: Place = kept.end === end ? kept : {end};

  const hasFailed = Boolean(loading.error);
  const canAsk = hasNextPage(loading) && !isBusy(loading);
  const isStuck = canAsk && Boolean(isAsked || (isRepeated && hasFailed));
  // An end that is reached while the list is refreshed has its turn afterwards.
  const isDue = isReached && canAsk && !isStuck;

  const note = (what: Partial<Place>) => setPlace(known => ({...known, ...what}));
  const ask = () => {
    note(hasFailed && !isAsked ? {isRepeated: true} : {isAsked: true});
    void loading.loadMore?.(rows);
  };
  const askNow = useEffectEvent(ask);
  useEffect(() => {
    if (isDue) askNow();
  }, [isDue]);

  // Nobody can scroll to the end of a list without rows.
  const isLoaded = loading.status === RequestStatus.Loaded && !hasFailed;
  const isNextDue = rows === 0 && canAsk && isLoaded && barren < MOST_BARREN_PAGES;
  const goOn = useEffectEvent(() => {
    note({barren: barren + 1});
    void loading.loadMore?.(0);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page is followed by one more
  useEffect(() => {
    if (isNextDue) goOn();
  }, [isNextDue, barren]);

  return {
    ask,
    /** Once the list has been refreshed: there may be more now, and nothing new that would tell. */
    askAnew: () => note({isAsked: false, isRepeated: false, barren: 0}),
    isAsked: isAsked || isRepeated,
    isStuck,
    /** There may be rows further on, and they are looked for. */
    isLooking: isNextDue,
    onEndReached() {
      if (!isReached) note({isReached: true});
    },
  };
}
