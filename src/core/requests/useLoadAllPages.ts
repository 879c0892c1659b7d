import {useEffect, useEffectEvent, useRef} from 'react';
import {RequestStatus} from './types';

interface PagedRequest {
  status: RequestStatus | null;
  hasMoreResults: boolean;
  /** Grows with what the pages bring. */
  data?: readonly unknown[];
  loadMore(): void;
}

/** A service that goes on without giving anything new isn't asked for ever. */
export const MAX_EMPTY_PAGES = 20;

/** Lets an endless list ask for page after page while that is wanted. A failed page ends it. */
export function useLoadAllPages(
  {status, hasMoreResults, data, loadMore}: PagedRequest,
  isEnabled = true,
): void {
  const shouldLoadMore = isEnabled && hasMoreResults && status === RequestStatus.Loaded;
  const rows = data?.length ?? 0;
  const progress = useRef({rows, emptyPages: 0});
  const loadNextPage = useEffectEvent(() => {
    const emptyPages = progress.current.rows === rows ? progress.current.emptyPages : 0;
    if (emptyPages === MAX_EMPTY_PAGES) return;
    progress.current = {rows, emptyPages: emptyPages + 1};
    loadMore();
  });
  useEffect(() => {
    if (!shouldLoadMore) return;
    // In a turn of its own: a page that is held is there at once, and hundreds would nest.
    const timer = setTimeout(() => loadNextPage());
    return () => clearTimeout(timer);
  });
}
