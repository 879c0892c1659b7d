import {useEffect, useEffectEvent, useRef} from 'react';
import {RequestStatus} from './types';

interface PagedRequest {
  status: RequestStatus | null;
  hasMoreResults: boolean;
  /** A list that grows with each page. If it doesn't grow, the page counts as empty. */
  data?: readonly unknown[];
  loadMore(): void;
}

/**
 * Loading stops after this many consecutive pages without new rows. Otherwise, loading would never
 * end if a service ignored the offset and always returned the first page.
 */
export const MAX_EMPTY_PAGES = 20;

/** Loads all pages of an infinite list while `isEnabled` is true, but stops at a failed page. */
export function useLoadAllPages(
  {status, hasMoreResults, data, loadMore}: PagedRequest,
  isEnabled = true,
): void {
  const shouldLoadMore = isEnabled && hasMoreResults && status === RequestStatus.Loaded;
  const rowCount = data?.length ?? 0;
  const progress = useRef({rowCount, emptyPages: 0});
  const loadNextPage = useEffectEvent(() => {
    const emptyPages = progress.current.rowCount === rowCount ? progress.current.emptyPages : 0;
    if (emptyPages === MAX_EMPTY_PAGES) return;
    progress.current = {rowCount, emptyPages: emptyPages + 1};
    loadMore();
  });
  useEffect(() => {
    if (!shouldLoadMore) return;
    // Without a timeout, hundreds of cached pages would exceed React's limit for nested updates.
    const timer = setTimeout(() => loadNextPage());
    return () => clearTimeout(timer);
  });
}
