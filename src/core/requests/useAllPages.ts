import {useEffect, useEffectEvent, useRef} from 'react';
import {RequestStatus} from './types';

interface Paged {
  status: RequestStatus | null;
  hasMoreResults: boolean;
  /** Grows with what the pages bring. */
  data?: readonly unknown[];
  loadMore(): void;
}

/** A service that goes on without giving anything new isn't asked for ever. */
export const MOST_BARREN_PAGES = 20;

/** Lets an endless list ask for page after page while that is wanted. A failed page ends it. */
export function useAllPages(
  {status, hasMoreResults, data, loadMore}: Paged,
  isWanted = true,
): void {
  const isDue = isWanted && hasMoreResults && status === RequestStatus.Loaded;
  const rows = data?.length ?? 0;
  const place = useRef({rows, barren: 0});
  const ask = useEffectEvent(() => {
    const barren = place.current.rows === rows ? place.current.barren : 0;
    if (barren === MOST_BARREN_PAGES) return;
    place.current = {rows, barren: barren + 1};
    loadMore();
  });
  useEffect(() => {
    if (!isDue) return;
    // In a turn of its own: a page that is held is there at once, and hundreds would nest.
    const turn = setTimeout(() => ask());
    return () => clearTimeout(turn);
  });
}
