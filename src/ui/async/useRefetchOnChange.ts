import {useEffect, useEffectEvent, useRef} from 'react';
import {REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import type {LoadingState} from './loadingState';

/** Reads anew after each change of a value. */
export function useRefetchOnChange(value: unknown, loading: LoadingState): void {
  const followed = useRef(value);
  const readAnew = useEffectEvent(() => void loading.revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    if (followed.current === value) return;
    followed.current = value;
    readAnew();
  }, [value]);
}
