import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectRequest} from '#/core/legacyRequests/selectors';
import {ChronologicalOffsetComparisonOperator, Sort} from '#/core/rest/client';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {makeFetchCommentsRequestId} from '#/feed/data/ids';
import * as select from '#/feed/data/selectors';
import {fetchComments} from '#/feed/data/socialActions';
import type {Loading} from '#/ui/loaded/loading';

const PAGE_SIZE = 10;
/** Asked for in the place of an end: the first page of a list that has one. */
const ANEW = '';

/** Loads the comments of one post, the oldest first. */
export function useComments(postId: string) {
  const dispatch = useAppDispatch();
  const requestId = makeFetchCommentsRequestId(postId);
  const [selectIds] = useState(select.makeSelectShownCommentIds);
  const ids = useAppSelector(state => selectIds(state, {postId}));
  const total = useAppSelector(state => select.selectTotalCommentCount(state, {postId}));
  const request = useAppSelector(state => selectRequest(state, requestId));
  // The pages go on from the last comment that was sent, be it hidden.
  const lastId = useAppSelector(state => select.selectSortedCommentIds(state, {postId})?.at(-1));
  const cursor = useAppSelector(state => select.selectPostCreatedAt(state, {postId: lastId}));
  const isFetching = Boolean(request?.isFetching);

  // The count may hold comments that the user isn't sent: a page that brings nothing is the last.
  const end = `${cursor} of ${total}`;
  const [askedEnd, setAskedEnd] = useState<string>();
  const isExhausted = askedEnd === end && !isFetching && !request?.error;

  // What is listed then is pinned or written here, and says nothing of where the pages stand.
  const lacksFirstPage =
    !lastId || (askedEnd === undefined && (!request || Boolean(request.error)));

  function fetch(offset?: string): void {
    if (isFetching || total <= 0) return;
    setAskedEnd(lacksFirstPage ? undefined : offset ? end : ANEW);
    const query = {postId, limit: PAGE_SIZE, sort: Sort.Asc, offset};
    dispatch(withRequestId(fetchComments.request)(requestId, query));
  }

  // A list from an earlier visit may lack its first page: that failed, or the user wrote all of it.
  const isArriving = useRef(true);
  const fetchFirst = useEffectEvent((hasComments: boolean) => {
    const isDoubtful = isArriving.current && (!request || request.error);
    isArriving.current = false;
    if (hasComments && (!ids?.length || isDoubtful)) fetch();
  });
  const hasComments = total > 0;
  useEffect(() => fetchFirst(hasComments), [hasComments]);

  const loadMore = () =>
    fetch(lacksFirstPage ? undefined : `${ChronologicalOffsetComparisonOperator.Greater}${cursor}`);
  const hasMoreResults = cursor !== undefined && total > (ids?.length ?? 0) && !isExhausted;

  // A list doesn't tell that it has come to an end that isn't shown.
  const isAtHiddenEnd = hasMoreResults && !isFetching && !request?.error && lastId !== ids?.at(-1);
  const goOn = useEffectEvent(loadMore);
  useEffect(() => {
    if (isAtHiddenEnd) goOn();
  }, [isAtHiddenEnd]);

  const isRefreshing = isFetching && askedEnd === ANEW;
  const loading: Loading = {
    isLoading: isFetching && !isRefreshing,
    isRevalidating: isRefreshing,
    error: request?.error,
    hasMoreResults,
    revalidate: () => fetch(),
    loadMore,
  };
  return {ids, loading};
}
