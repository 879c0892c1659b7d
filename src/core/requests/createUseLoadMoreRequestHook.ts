import {useEffect, useEffectEvent, useState} from 'react';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppDispatch} from '#/core/store/hooks';
import {getEntityId} from './createDomain';
import type {PaginatedRequestOptions} from './createUsePaginatedRequestHook';
import {getHiddenFailureCount, getRequestError} from './createUseRequestHook';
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

/** The range of visible pages. */
interface PageRange {
  listId: string;
  firstPageNumber: number;
  lastPageNumber: number;
  /**
   * How many rows the list showed when it requested the next page. The hook loads pages until they
   * contain more rows than this (see `loadMore`).
   */
  rowCount?: number;
}

type Page<E> = RequestData<E[]>;

/** The request's arguments without `limit` and `offset`, which the hook computes itself. */
type ListArgs<A> = A & {limit?: never; offset?: never};

/** Returns whether the list ends with this page, or undefined if that isn't known yet. */
function checkIsLastPage<E>(page: Page<E> | undefined, pageSize: number): boolean | undefined {
  if (page?.record?.status !== RequestStatus.Loaded) return undefined;
  const {data, record} = page;
  const hasMore = record.pagination?.hasMore;
  if (hasMore !== undefined) return !hasMore;
  // Count the rows of the original response. If entities have been deleted since then, a full page
  // would otherwise be mistaken for the last one.
  const items = Array.isArray(record.result) ? record.result : data;
  return isLastResult(items, pageSize);
}

/** Returns the pages that were loaded at least once, even if a later refetch failed. */
function filterLoadedPages<E>(pages: readonly Page<E>[]): Page<E>[] {
  return pages.filter(({record}) => record?.result || record?.status === RequestStatus.Loaded);
}

/**
 * Joins the rows of all pages. A row can be on two pages if new rows appeared before it, so
 * duplicates are removed.
 */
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

/**
 * Whether the list might have more pages. While the last visible page is being refetched, its
 * previous response decides this.
 */
function useHasMoreResults<E>(
  lastPage: Page<E> | undefined,
  pageSize: number,
  {listId, lastPageNumber}: PageRange,
): boolean {
  const isLastPage = checkIsLastPage(lastPage, pageSize);
  const check = isLastPage === undefined ? undefined : {isLastPage, listId, lastPageNumber};
  // `skipFalsyValue` ignores renders without a check, so this is the last check before this render.
  const previousCheck = usePrevious(check, {skipFalsyValue: true});
  if (isLastPage !== undefined) return !isLastPage;
  const isSamePage =
    previousCheck?.listId === listId && previousCheck.lastPageNumber === lastPageNumber;
  return !(isSamePage && previousCheck.isLastPage);
}

// React Compiler can't memoize a value that is computed partly before and partly after a hook call.
// So this function first computes the arguments of all hooks, and computes its return value last.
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
  // Return to the first page when the arguments change. Keep all pages while the list is idle, for
  // example in a hidden tab.
  if (savedRange && !isIdle && savedRange.listId !== listId) setPageRange(undefined);
  const pageRange: PageRange =
    savedRange?.listId === listId
      ? savedRange
      : {listId, firstPageNumber: startPage, lastPageNumber: startPage};
  const {firstPageNumber, lastPageNumber, rowCount = 0} = pageRange;
  const pageCount = lastPageNumber - firstPageNumber + 1;
  const pageArgs = isIdle
    ? []
    : Array.from({length: pageCount}, (_, i) => ({
        ...preparedArgs,
        offset: (firstPageNumber + i) * pageSize,
        limit: pageSize,
      }));
  const requestIds = pageArgs.map(page => thunk.getRequestIdAndPagination(page).requestId);

  const pages = useDomainData(thunk, select, requestIds);
  const dispatchLastPage = useDispatchRequestAction(
    thunk,
    isIdle ? preparedArgs : (pageArgs.at(-1) as A),
    options,
  );
  const dispatchEarlierPages = useEffectEvent(() => {
    for (const page of pageArgs.slice(0, -1)) void dispatch(thunk(page, options));
  });
  // When the list is no longer idle, `useDispatchRequestAction` only refetches the last page. The
  // earlier pages are just as old, so refetch them too.
  useEffect(() => {
    if (!isIdle) dispatchEarlierPages();
  }, [isIdle]);
  const revalidate = (override?: RequestOptions) => {
    for (const page of pageArgs) void dispatch(thunk(page, override ?? options));
  };
  useBackgroundRefetch(revalidate, {
    shouldStayCurrent: shouldBypassCache(thunk, options),
    failureCount: Math.max(0, ...pages.map(({record}) => getHiddenFailureCount(record))),
  });
  const hasMoreResults = useHasMoreResults(pages.at(-1), pageSize, pageRange);
  const record = pages.at(-1)?.record;
  const status = record?.status ?? null;
  const needsMorePages =
    hasMoreResults && status === RequestStatus.Loaded && rowCount >= pageCount * pageSize;
  useLoadAllPages(
    {
      status,
      hasMoreResults,
      data: pages,
      loadMore: () => setPageRange({...pageRange, lastPageNumber: lastPageNumber + 1}),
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
     * Loads the next page, or retries the last page if it failed. If the list also shows rows from
     * other sources, pass the number of all visible rows. The hook then loads pages until they
     * contain more rows than that, because the next page alone might add nothing new.
     */
    loadMore(rowCount?: number): void {
      if (status === RequestStatus.Failed) dispatchLastPage();
      else if (status === RequestStatus.Loaded && hasMoreResults) {
        setPageRange({listId, firstPageNumber, lastPageNumber: lastPageNumber + 1, rowCount});
      }
    },
    /** Returns to the first page. */
    reset: (): void => setPageRange({listId, firstPageNumber: 0, lastPageNumber: 0}),
    /** Refetches all visible pages. */
    revalidate,
    /**
     * Returns whether a visible page is being refetched. In other request hooks, `isRevalidating`
     * is a boolean and not a function.
     */
    isRevalidating: (): boolean =>
      filterLoadedPages(pages).some(({record}) => record?.status === RequestStatus.Loading),
  };
}

/**
 * Creates a hook for infinite lists. The hook returns the rows of all pages up to the current one.
 * It reads them from the slice in each render, so that it never shows rows of the previous list
 * after its arguments have changed.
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
