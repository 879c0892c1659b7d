import {useEffect, useEffectEvent, useState} from 'react';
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
}

/**
 * Asks once for what follows each end of a list, however often the list reports being there. So a
 * page that fails or brings nothing is asked for again by the player alone.
 */
export function useNextPage(loading: Loading, rows: number, lastKey: string) {
  const end = `${rows} ${lastKey}`;
  const [kept, setPlace] = useState<Place>({end});
  if (kept.end !== end) setPlace({end});
  const {isReached, isAsked, isRepeated}: Place = kept.end === end ? kept : {end};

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

  return {
    ask,
    /** Once the list has been refreshed: there may be more now, and nothing new that would tell. */
    askAnew: () => note({isAsked: false, isRepeated: false}),
    isAsked: isAsked || isRepeated,
    isStuck,
    onEndReached() {
      if (!isReached) note({isReached: true});
    },
  };
}
