/*
 * Revalidates when the value differs from the last one followed; the value at mount counts as
 * already read, so mounting asks for nothing.
 */
import {useEffect, useEffectEvent, useRef} from 'react';
import {AFTER_CHANGE} from '#/core/requests/types';
import type {Loading} from './loading';

/** Reads anew after each change of a value. */
export function useReloadOn(value: unknown, loading: Loading): void {
  const followed = useRef(value);
  const readAnew = useEffectEvent(() => void loading.revalidate(AFTER_CHANGE));
  useEffect(() => {
    if (followed.current === value) return;
    followed.current = value;
    readAnew();
  }, [value]);
}
