import {useEffect, useEffectEvent, useState} from 'react';
import {hasNextPage, isBusy, type Loading} from './loading';

/** Whether the player has come to a list's end, and whether what follows it has been asked for. */
type Step = 'above' | 'reached' | 'asked';

/**
 * Asks once for what follows each end of a list, however often the list reports being there. So a
 * page that fails or brings nothing is asked for again by the player alone.
 */
export function useNextPage(loading: Loading, rows: number, lastKey: string) {
  const end = `${rows} ${lastKey}`;
  const [place, setPlace] = useState<{end: string; step: Step}>({end, step: 'above'});
  if (place.end !== end) setPlace({end, step: 'above'});
  const step = place.end === end ? place.step : 'above';
  const canAsk = hasNextPage(loading) && !isBusy(loading);

  const ask = () => {
    setPlace({end, step: 'asked'});
    void loading.loadMore?.(rows);
  };
  // An end that is reached while the list is refreshed has its turn afterwards.
  const askNow = useEffectEvent(ask);
  useEffect(() => {
    if (step === 'reached' && canAsk) askNow();
  }, [step, canAsk]);

  /** Once the list has been refreshed: there may be more now, and nothing new that would tell. */
  const askAnew = () => {
    if (step === 'asked') setPlace({end, step: 'reached'});
  };

  const isStuck = step === 'asked' && canAsk;
  return {
    ask,
    askAnew,
    isAsked: step === 'asked',
    isStuck,
    onEndReached() {
      if (step === 'above') setPlace({end, step: 'reached'});
    },
  };
}
