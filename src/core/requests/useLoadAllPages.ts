import {useEffect, useEffectEvent, useRef} from 'react';
import {RequestStatus} from './types';

interface PagedRequest {
  status: RequestStatus | null;
  hasMoreResults: boolean;
  /** Only the length is used. If it doesn't grow, the last page contained no new rows. */
  data?: readonly unknown[];
  loadMore(): void;
}

/** Stop after this many pages without new rows, because the service may ignore the offset. */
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
