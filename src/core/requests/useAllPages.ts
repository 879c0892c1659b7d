import {useEffect, useEffectEvent} from 'react';
import {RequestStatus} from './types';

interface Paged {
  data?: readonly unknown[];
  status: RequestStatus | null;
  hasMoreResults: boolean;
  loadMore(): void;
}

/** Lets an endless list ask for page after page while that is wanted. A failed page ends it. */
export function useAllPages({data, status, hasMoreResults, loadMore}: Paged, isWanted = true) {
  const isDue = isWanted && hasMoreResults && status === RequestStatus.Loaded;
  const count = data?.length;
  const ask = useEffectEvent(loadMore);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a held page only changes the count
  useEffect(() => {
    if (isDue) ask();
  }, [isDue, count]);
}
