import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {REFETCH_AFTER_CHANGE, type RequestOptions} from '#/core/requests/types';

/**
 * For a list or a page below the one on which its content changes: reads anew whenever it is in front
 * again, and after a gap as `useBackgroundRefetch` does, which it replaces.
 */
export function useRefetchOnFocus(revalidate: (options: RequestOptions) => unknown): void {
  useBackgroundRefetch(revalidate);
  const isFocused = useIsFocused();
  const wasUnfocused = useRef(false);
  const refetch = useEffectEvent(() => revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    if (isFocused && wasUnfocused.current) refetch();
    wasUnfocused.current = !isFocused;
  }, [isFocused]);
}
