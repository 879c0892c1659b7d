import {useEffect, useEffectEvent, useState} from 'react';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppDispatch} from '#/core/store/hooks';
import {getEntityId} from './createDomain';
import type {PaginatedRequestOptions} from './createUsePaginatedRequestHook';
import {getRequestError} from './createUseRequestHook';
import {hashRequestArgs} from './requestArgs';
import {
  type ArgsOrFunction,
  prepareArgsOrReturnError,
  shouldBypassCache,
  useDispatchRequestAction,
} from './requestArgsHooks';
import type {DataSelector} from './selectors';
import {type RequestOptions, RequestStatus, type RequestThunk} from './types';
import {type RequestData, useDomainData} from './useDomainData';
import {useLoadAllPages} from './useLoadAllPages';
import {isLastResult, usePages} from './usePages';

/** The pages of a list that are shown, by number. */
interface PageRange {
  listId: string;
  first: number;
  last: number;
  /** How many rows the list showed when it asked for more: some may not stem from its pages. */
  rowCount?: number;
}

type Page<E> = RequestData<E[]>;

/** The binding itself says which page is asked for; `pageSize` of its options how long one is. */
type ListArgs<A> = A & {limit?: never; offset?: never};

/** Whether the list ends with this page; nothing while that is not known. */
function checkIsLastPage<E>(
  page: Page<E> | undefined,
  pageSize: number,
): {isEnd: boolean} | undefined {
  if (page?.record?.status !== RequestStatus.Loaded) return undefined;
  const {data, record} = page;
  const hasMore = record.pagination?.hasMore;
  if (hasMore !== undefined) return {isEnd: !hasMore};
  // By what the service gave: a record that has gone since doesn't make its page the last.
  const items = Array.isArray(record.result) ? record.result : data;
  return {isEnd: isLastResult(items, pageSize)};
}

/** Those that have been loaded once, whatever has become of later attempts. */
function filterLoadedPages<E>(pages: readonly Page<E>[]): Page<E>[] {
  return pages.filter(({record}) => record?.result || record?.status === RequestStatus.Loaded);
}

/** What has moved on to the next page, since something new came before it, is shown once. */
function mergePages<E>(pages: readonly Page<E>[]): E[] | undefined {
  const loaded = filterLoadedPages(pages);
  if (!loaded.length) return undefined;
  const rows = new Map<unknown, E>();
  for (const row of loaded.flatMap(page => page.data ?? [])) {
    const key = getEntityId(row) ?? row;
    if (!rows.has(key)) rows.set(key, row);
  }
  return [...rows.values()];
}

// React Compiler keeps no value whose making reaches across a hook: what the hooks need is made
// before them, the result after them.
function useLoadMoreRequest<A extends object, R, E>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<E[]>,
  args: ArgsOrFunction<A>,
  options?: PaginatedRequestOptions,
) {
  const {pageSize, currentPageNumber: startPage} = usePages(options?.pagination);
  const [savedRange, setPageRange] = useState<PageRange>();
  const dispatch = useAppDispatch();

  const preparedArgs = prepareArgsOrReturnError(args);
  const isIdle = preparedArgs instanceof Error;
  const listId = isIdle ? '' : hashRequestArgs(preparedArgs);
  // Another list begins where this one began, and so does this one should it come back.
  // One that only rests, as that of a tab which is not shown, keeps its pages.
  if (savedRange && !isIdle && savedRange.listId !== listId) setPageRange(undefined);
  const pageRange: PageRange =
    savedRange?.listId === listId ? savedRange : {listId, first: startPage, last: startPage};
  const {first, last, rowCount = 0} = pageRange;
  const pageArgs = isIdle
    ? []
    : Array.from({length: last - first + 1}, (_, i) => ({
        ...preparedArgs,
        offset: (first + i) * pageSize,
        limit: pageSize,
      }));
  const requestIds = pageArgs.map(page => thunk.getRequestIdAndPagination(page).requestId);

  const pages = useDomainData(thunk, select, requestIds);
  const dispatchLast = useDispatchRequestAction(
    thunk,
    isIdle ? preparedArgs : (pageArgs.at(-1) as A),
    options,
  );
  const dispatchEarlier = useEffectEvent(() => {
    for (const page of pageArgs.slice(0, -1)) void dispatch(thunk(page, options));
  });
  // Of a list that has rested, all pages are as old as the last.
  useEffect(() => {
    if (!isIdle) dispatchEarlier();
  }, [isIdle]);
  const revalidate = (override?: RequestOptions) => {
    for (const page of pageArgs) void dispatch(thunk(page, override ?? options));
  };
  useBackgroundRefetch(revalidate, {
    isLive: shouldBypassCache(thunk, options),
    // What the player has asked for is told as failed, and theirs to repeat.
    failureCount: Math.max(
      0,
      ...pages.map(({record}) => (record?.shownToViews && record.failureCount) || 0),
    ),
  });
  const currentEnd = checkIsLastPage(pages.at(-1), pageSize);
  const previousEnd = usePrevious(currentEnd && {...currentEnd, listId, last}, {
    skipFalsyValue: true,
  });

  // What was known of the end holds while the last page is fetched again.
  const isSamePage = previousEnd?.listId === listId && previousEnd.last === last;
  const hasMoreResults = !(currentEnd ?? (isSamePage ? previousEnd : undefined))?.isEnd;
  const record = pages.at(-1)?.record;
  const status = record?.status ?? null;
  const needsMorePages =
    hasMoreResults && status === RequestStatus.Loaded && rowCount >= (last + 1 - first) * pageSize;
  useLoadAllPages(
    {
      status,
      hasMoreResults,
      data: pages,
      loadMore: () => setPageRange({...pageRange, last: last + 1}),
    },
    needsMorePages,
  );
  return {
    data: mergePages(pages),
    hasMoreResults,
    totalCount: record?.pagination?.totalCount,
    isLoading: !isIdle && (!record || status === RequestStatus.Loading || needsMorePages),
    status,
    ...getRequestError(record),

    /**
     * Asks for the next page, or again for one that has failed. A list that shows more rows than
     * its pages hold, since the store has them from elsewhere, gets all pages up to the next new one.
     */
    loadMore(rowCount?: number): void {
      if (status === RequestStatus.Failed) dispatchLast();
      else if (status === RequestStatus.Loaded && hasMoreResults) {
        setPageRange({listId, first, last: last + 1, rowCount});
      }
    },
    /** Back to the first page. */
    reset: (): void => setPageRange({listId, first: 0, last: 0}),
    /** Fetches every page again that is shown. */
    revalidate,
    /** A function, not a flag: whether a page is fetched again while its old data is shown. */
    isRevalidating: (): boolean =>
      filterLoadedPages(pages).some(({record}) => record?.status === RequestStatus.Loading),
  };
}

/**
 * A binding for endless lists: it shows the pages from the first to the current one. They are read
 * from the slice at every redraw, so that a list never mixes pages of other arguments.
 */
export function createUseLoadMoreRequestHook<A extends object, R, E>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<E[]>,
) {
  return function useLoadMoreDomain(
    args: ArgsOrFunction<ListArgs<A>>,
    options?: PaginatedRequestOptions,
  ) {
    return useLoadMoreRequest(thunk, select, args as ArgsOrFunction<A>, options);
  };
}
