import {useEffect, useEffectEvent, useState} from 'react';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectRequest} from '#/core/legacyRequests/selectors';
import {ChronologicalOffsetComparisonOperator, Sort} from '#/core/rest/client';
import {isClientError} from '#/core/rest/errors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {makeFetchCommentsRequestId} from '#/feed/data/ids';
import * as select from '#/feed/data/selectors';
import {fetchComments} from '#/feed/data/socialActions';
import type {LoadingState} from '#/ui/async/loadingState';

const PAGE_SIZE = 10;
/** The maximum page size, for refreshing many comments with few requests. */
const MAX_PAGE_SIZE = 50;

type PageRequest =
  /** The first page. `isRefetch` is true if this component has loaded the page before. */
  | {page: 'first'; isRefetch: boolean}
  /**
   * The page after the last loaded comment. `endKey` describes how far the list was loaded before
   * this request.
   */
  | {page: 'next'; endKey: string};

/** Returns what the store knows about the comments of a post. */
function useStoredComments(postId: string) {
  const [selectIds] = useState(select.makeSelectVisibleCommentIds);
  const ids = useAppSelector(state => selectIds(state, {postId}));
  return {
    ids,
    total: useAppSelector(state => select.selectTotalCommentCount(state, {postId})),
    // The next page starts after the last comment of the latest page, even if that comment is hidden.
    cursor: useAppSelector(state => select.selectCommentsLoadedUntil(state, {postId})),
    pendingReloadCount: useAppSelector(state =>
      select.selectCommentsToReloadCount(state, {postId}),
    ),
    isPinnedMissing: useAppSelector(state => select.selectIsPinnedCommentMissing(state, {postId})),
    lastVisibleTime: useAppSelector(state =>
      select.selectPostCreatedAt(state, {postId: ids?.at(-1)}),
    ),
  };
}

/** Loads the comments of a post, oldest first. Reloads them whenever `refetchKey` changes. */
export function useComments(postId: string, refetchKey?: object) {
  const dispatch = useAppDispatch();
  const {ids, total, cursor, pendingReloadCount, isPinnedMissing, lastVisibleTime} =
    useStoredComments(postId);
  const visibleCount = ids?.length ?? 0;
  const requestId = makeFetchCommentsRequestId(postId);
  const request = useAppSelector(state => selectRequest(state, requestId));
  const isFetching = Boolean(request?.isFetching);
  const hasSucceeded = !isFetching && !request?.error;

  const [lastRequest, setLastRequest] = useState<PageRequest>();
  // The server might reject large pages. If so, use the normal size.
  const [maxPageSize, setMaxPageSize] = useState(MAX_PAGE_SIZE);
  if (maxPageSize > PAGE_SIZE && isClientError(request?.error)) setMaxPageSize(PAGE_SIZE);
  // Before the first page is loaded, the list can already show stored comments, for example from an
  // earlier visit. This list can have gaps, so `loadMore` must load the first page and not the next
  // one.
  const hasLoadedFirstPage =
    lastRequest?.page === 'next' || Boolean(lastRequest && (lastRequest.isRefetch || hasSucceeded));

  function fetchPage(pageRequest: PageRequest): void {
    if (isFetching) return;
    setLastRequest(pageRequest);
    const offset =
      pageRequest.page === 'next'
        ? `${ChronologicalOffsetComparisonOperator.Greater}${cursor}`
        : undefined;
    const wantedCount = pageRequest.page === 'first' ? visibleCount : pendingReloadCount + 1;
    const limit = Math.min(Math.max(PAGE_SIZE, wantedCount), maxPageSize);
    const query = {postId, limit, sort: Sort.Asc, offset};
    dispatch(withRequestId(fetchComments.request)(requestId, query));
  }

  const [shouldFetchFirst, setShouldFetchFirst] = useState(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: reload when the post is opened again
  useEffect(() => setShouldFetchFirst(true), [refetchKey]);
  const canFetchFirst = shouldFetchFirst && !isFetching && (total > 0 || visibleCount > 0);
  const fetchFirstPage = useEffectEvent(() => {
    setShouldFetchFirst(false);
    fetchPage({page: 'first', isRefetch: hasLoadedFirstPage});
  });
  useEffect(() => {
    if (canFetchFirst) fetchFirstPage();
  }, [canFetchFirst]);

  // The total can include comments that the server doesn't return, such as those of blocked
  // players. Therefore, the end is reached when a page changes neither the cursor nor the total.
  const endKey = `${cursor} of ${total}`;
  const isExhausted = lastRequest?.page === 'next' && lastRequest.endKey === endKey && hasSucceeded;
  const canLoadMore = hasLoadedFirstPage ? cursor !== undefined : visibleCount > 0;
  const isIncomplete = total > visibleCount || isPinnedMissing || pendingReloadCount > 0;
  const hasMoreResults = canLoadMore && isIncomplete && !isExhausted;
  const loadMore = () =>
    fetchPage(hasLoadedFirstPage ? {page: 'next', endKey} : {page: 'first', isRefetch: false});

  // The list calls `loadMore` when the user scrolls to the last row. If the last loaded comment
  // isn't in the last row, for example because it is hidden, load the next page immediately.
  const isEndVisible = !pendingReloadCount && cursor === lastVisibleTime;
  const isAtHiddenEnd = hasMoreResults && hasSucceeded && !shouldFetchFirst && !isEndVisible;
  const loadNextPage = useEffectEvent(loadMore);
  useEffect(() => {
    if (isAtHiddenEnd) loadNextPage();
  }, [isAtHiddenEnd]);

  const isRefreshing =
    canFetchFirst || (isFetching && (lastRequest?.page === 'first' || pendingReloadCount > 0));
  const commentsRequest: LoadingState = {
    isLoading: isFetching && !isRefreshing,
    isRevalidating: isRefreshing,
    error: request?.error,
    hasMoreResults,
    revalidate: () => setShouldFetchFirst(true),
    loadMore,
  };
  return {ids, request: commentsRequest};
}
