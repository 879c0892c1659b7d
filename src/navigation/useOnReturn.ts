import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {useReadAgain} from '#/core/device/useReadAgain';
import {AFTER_CHANGE, type RequestOptions} from '#/core/requests/types';

/**
 * For a list or a page below the one on which its content changes: reads anew whenever it is in front
 * again, and after a gap as `useReadAgain` does, which it replaces.
 */
export function useOnReturn(revalidate: (options: RequestOptions) => unknown): void {
  useReadAgain(revalidate);
  const isFocused = useIsFocused();
  const wasCovered = useRef(false);
  const readAnew = useEffectEvent(() => revalidate(AFTER_CHANGE));
  useEffect(() => {
    if (isFocused && wasCovered.current) readAnew();
    wasCovered.current = !isFocused;
  }, [isFocused]);
}
