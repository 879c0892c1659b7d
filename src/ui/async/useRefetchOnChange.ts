/*
 * Remembers the last value in a ref and revalidates the request when an effect finds a different
 * one.
 */
import {useEffect, useEffectEvent, useRef} from 'react';
import {REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import type {LoadingState} from './loadingState';

/** Refetches whenever `value` changes, but not on the first render. */
export function useRefetchOnChange(value: unknown, request: LoadingState): void {
  const previousValue = useRef(value);
  // Uses the latest `request` without making it a dependency of the effect.
  const refetchNow = useEffectEvent(() => void request.revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    if (previousValue.current === value) return;
    previousValue.current = value;
    refetchNow();
  }, [value]);
}
