import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {REFETCH_AFTER_CHANGE, type RequestOptions} from '#/core/requests/types';

/**
 * Refetches whenever the screen regains focus, because the data might have changed on a screen
 * above it.
 */
export function useRefetchOnFocus(revalidate: (options: RequestOptions) => unknown): void {
  const isFocused = useIsFocused();
  const wasUnfocused = useRef(false);
  const refetch = useEffectEvent(() => revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    if (isFocused && wasUnfocused.current) refetch();
    wasUnfocused.current = !isFocused;
  }, [isFocused]);
}
