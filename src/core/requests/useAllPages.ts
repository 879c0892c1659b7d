import {useEffect, useEffectEvent} from 'react';
import {RequestStatus} from './types';

interface Paged {
  status: RequestStatus | null;
  hasMoreResults: boolean;
  loadMore(): void;
}

/** Lets an endless list ask for page after page while that is wanted. A failed page ends it. */
export function useAllPages({status, hasMoreResults, loadMore}: Paged, isWanted = true): void {
  const isDue = isWanted && hasMoreResults && status === RequestStatus.Loaded;
  const ask = useEffectEvent(loadMore);
  useEffect(() => {
    if (!isDue) return;
    // In a turn of its own: a page that is held is there at once, and hundreds would nest.
    const turn = setTimeout(() => ask());
    return () => clearTimeout(turn);
  });
}
