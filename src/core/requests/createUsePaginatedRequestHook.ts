/*
 * Shows a list page by page. The page state turns into `offset` and `limit` arguments, these
 * determine the request id, and that id selects the record and rows to read from the slice. The
 * same arguments go to the dispatching hook, whose returned function serves both manual and
 * background refetches.
 */
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {getHiddenFailureCount, getRequestError} from './createUseRequestHook';
import {
  type ArgsOrFunction,
  prepareArgsOrReturnError,
  shouldBypassCache,
  useDispatchRequestAction,
} from './requestArgsHooks';
import type {DataSelector} from './selectors';
import {type RequestOptions, RequestStatus, type RequestThunk} from './types';
import {useDomainData} from './useDomainData';
import {type PaginationOptions, usePages} from './usePages';

export interface PaginatedRequestOptions extends RequestOptions {
  pagination?: PaginationOptions;
}

/** Returns one page of a list. Sends no request while arguments are unknown. */
function usePaginatedRequest<A extends object, R, D>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D>,
  args: ArgsOrFunction<A>,
  options?: PaginatedRequestOptions,
) {
  const {pageSize, currentOffset, currentPageNumber, setPageSize, loadPage} = usePages(
    options?.pagination,
  );
  const preparedArgs = prepareArgsOrReturnError(args);
  const isIdle = preparedArgs instanceof Error;
  // `offset` and `limit` come last, so they override values of the same name in the caller's
  // arguments.
  const pageArgs = isIdle
    ? preparedArgs
    : {...preparedArgs, offset: currentOffset, limit: pageSize};
  const {requestId} = thunk.getRequestIdAndPagination(pageArgs);
  // While idle, `requestId` is just the event name, because the arguments are an Error. The empty
  // list keeps that id from being looked up.
  const [{record, data: page} = {}] = useDomainData(thunk, select, isIdle ? [] : [requestId]);
  const revalidate = useDispatchRequestAction(thunk, pageArgs, options);
  useBackgroundRefetch(revalidate, {
    shouldStayCurrent: shouldBypassCache(thunk, options),
    failureCount: getHiddenFailureCount(record),
  });
  // A missing record counts as pending, so the list shows as loading, not empty, before its
  // request is recorded.
  const isPending = !record || record.status === RequestStatus.Loading;
  // `isLoading` needs a missing page and `isRevalidating` an existing one, so they are never both
  // true.
  return {
    page,
    pageNumber: currentPageNumber,
    isLoading: !isIdle && !page && isPending,
    isRevalidating: Boolean(page) && record?.status === RequestStatus.Loading,
    revalidate,
    loadPage,
    status: record?.status ?? null,
    totalCount: record?.pagination?.totalCount,
    pageSize,
    setPageSize,
    ...getRequestError(record),
  };
}

/** Creates a hook that returns one page of a list at a time. */
export function createUsePaginatedRequestHook<A extends object, R, D>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D>,
) {
  return function usePaginatedDomain(args: ArgsOrFunction<A>, options?: PaginatedRequestOptions) {
    return usePaginatedRequest(thunk, select, args, options);
  };
}
