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
/** What is shown already is read again in long pages. */
const MOST_AT_ONCE = 50;

type Asked =
  /** The first page: of a list from an earlier visit, or anew of one that has come since. */
  | {page: 'first'; isAnew: boolean}
  /** What follows the end that the list had then. */
  | {page: 'next'; end: string};

/** Loads the comments of one post, the oldest first, anew for every `visit`. */
export function useComments(postId: string, visit?: object) {
  const dispatch = useAppDispatch();
  const requestId = makeFetchCommentsRequestId(postId);
  const [selectIds] = useState(select.makeSelectShownCommentIds);
  const ids = useAppSelector(state => selectIds(state, {postId}));
  const total = useAppSelector(state => select.selectTotalCommentCount(state, {postId}));
  const request = useAppSelector(state => selectRequest(state, requestId));
  const lacksPinned = useAppSelector(state => select.selectLacksPinnedComment(state, {postId}));
  // The pages go on from the last comment that was sent, be it hidden.
  const cursor = useAppSelector(state => select.selectCommentsReadTo(state, {postId}));
  const ahead = useAppSelector(state => select.selectCommentsAheadCount(state, {postId}));
  const lastTime = useAppSelector(state =>
    select.selectPostCreatedAt(state, {postId: ids?.at(-1)}),
  );
  const isFetching = Boolean(request?.isFetching);
  const hasAnswered = !isFetching && !request?.error;

  const [asked, setAsked] = useState<Asked>();
  // The service may refuse more than a usual page.
  const [most, setMost] = useState(MOST_AT_ONCE);
  if (most > PAGE_SIZE && isClientError(request?.error)) setMost(PAGE_SIZE);
  // Until then, what is listed is of an earlier visit, pinned or written here.
  const hasBegun = asked?.page === 'next' || Boolean(asked && (asked.isAnew || hasAnswered));

  function fetch(next: Asked): void {
    if (isFetching) return;
    setAsked(next);
    const offset =
      next.page === 'next'
        ? `${ChronologicalOffsetComparisonOperator.Greater}${cursor}`
        : undefined;
    const shown = next.page === 'first' ? (ids?.length ?? 0) : ahead + 1;
    const limit = Math.min(Math.max(PAGE_SIZE, shown), most);
    const query = {postId, limit, sort: Sort.Asc, offset};
    dispatch(withRequestId(fetchComments.request)(requestId, query));
  }

  const [isFirstDue, setIsFirstDue] = useState(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit has its own
  useEffect(() => setIsFirstDue(true), [visit]);
  const canFetchFirst = isFirstDue && !isFetching && (total > 0 || Boolean(ids?.length));
  const fetchFirst = useEffectEvent(() => {
    setIsFirstDue(false);
    fetch({page: 'first', isAnew: hasBegun});
  });
  useEffect(() => {
    if (canFetchFirst) fetchFirst();
  }, [canFetchFirst]);

  // The count may hold comments that the user isn't sent: a page that brings nothing is the last.
  const end = `${cursor} of ${total}`;
  const isExhausted = asked?.page === 'next' && asked.end === end && hasAnswered;
  const canGoOn = hasBegun ? cursor !== undefined : Boolean(ids?.length);
  const hasMoreResults =
    canGoOn && (total > (ids?.length ?? 0) || lacksPinned || ahead > 0) && !isExhausted;
  const loadMore = () => fetch(hasBegun ? {page: 'next', end} : {page: 'first', isAnew: false});

  // A list doesn't tell that it has come to an end that isn't shown, or is above the last row.
  const isEndShown = !ahead && cursor === lastTime;
  const isAtHiddenEnd = hasMoreResults && hasAnswered && !isFirstDue && !isEndShown;
  const goOn = useEffectEvent(loadMore);
  useEffect(() => {
    if (isAtHiddenEnd) goOn();
  }, [isAtHiddenEnd]);

  const isRefreshing = canFetchFirst || (isFetching && (asked?.page === 'first' || ahead > 0));
  const loading: LoadingState = {
    isLoading: isFetching && !isRefreshing,
    isRevalidating: isRefreshing,
    error: request?.error,
    hasMoreResults,
    revalidate: () => setIsFirstDue(true),
    loadMore,
  };
  return {ids, loading};
}
