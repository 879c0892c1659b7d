import {useEffect, useEffectEvent, useRef} from 'react';
import {isBusy, type Loading, reload} from './loading';

/** Reads anew after each change of a value, once no answer is on its way that may be older than it. */
export function useReloadOn(value: unknown, loading: Loading): void {
  const followed = useRef(value);
  const isReading = isBusy(loading);
  const readAnew = useEffectEvent(() => reload(loading));
  useEffect(() => {
    if (isReading || followed.current === value) return;
    followed.current = value;
    readAnew();
  }, [isReading, value]);
}
