import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {selectGapCount} from '#/core/device/gaps';
import type {RequestOptions} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';

/**
 * For a list or a page below the one on which its content changes: fetches anew whenever it is in
 * front again, and after a gap as `useAfterGap` does, which it replaces.
 */
export function useOnReturn(revalidate: (options: RequestOptions) => void): void {
  const gaps = useAppSelector(selectGapCount);
  const isFocused = useIsFocused();
  const seen = useRef<number | 'covered'>(gaps);
  const catchUp = useEffectEvent(revalidate);
  useEffect(() => {
    if (isFocused && seen.current !== gaps) {
      catchUp(seen.current === 'covered' ? {anew: true} : {force: true});
    }
    seen.current = isFocused ? gaps : 'covered';
  }, [gaps, isFocused]);
}
