import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {
  type ArgsOrFunction,
  prepareArgsOrReturnError,
  shouldBypassCache,
  useDispatchRequestAction,
} from './requestArgsHooks';
import type {DataSelector} from './selectors';
import {type RequestOptions, type RequestRecord, RequestStatus, type RequestThunk} from './types';
import {useDomainData} from './useDomainData';

export interface RequestResultRecord<D> {
  data?: D;
  /** Whether the first response is still pending. */
  isLoading: boolean;
  /** Whether the data is being refetched while the old data is shown. */
  isRevalidating: boolean;
  revalidate: (options?: RequestOptions) => void;
  status: RequestStatus | null;
  /** The error of the last request, if that request has failed. */
  error?: unknown;
}

/** Returns the error of a failed request, or true if the error is unknown. */
export function getRequestError(record?: RequestRecord): {error?: unknown} {
  return record?.status === RequestStatus.Failed ? {error: record.error || true} : {};
}

/**
 * Returns how many background requests have failed since the last success. Returns 0 if the failure
 * is visible on the screen, because the user can then retry the request.
 */
export const getHiddenFailureCount = (record?: RequestRecord): number =>
  (record?.shownToViews && record.failureCount) || 0;

/** Implements the hooks of `createUseRequestHook`. Sends no request while arguments are unknown. */
function useRequest<A, R, D>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D>,
  args: ArgsOrFunction<A>,
  options?: RequestOptions,
): RequestResultRecord<D> {
  const preparedArgs = prepareArgsOrReturnError(args);
  const isIdle = preparedArgs instanceof Error;
  const {requestId} = thunk.getRequestIdAndPagination(preparedArgs);
  const [{record, data} = {}] = useDomainData(thunk, select, [requestId]);
  const revalidate = useDispatchRequestAction(thunk, preparedArgs, options);
  const shouldStayCurrent = shouldBypassCache(thunk, options);
  // If the data must stay current, retry after every failure. Otherwise, retry only after failures
  // of background requests, because the user can't see those.
  useBackgroundRefetch(revalidate, {
    shouldStayCurrent,
    shouldPollFast: options?.shouldPollFast,
    failureCount: shouldStayCurrent ? record?.failureCount : getHiddenFailureCount(record),
  });
  if (isIdle) return {isLoading: false, isRevalidating: false, revalidate, status: null};
  const isLoading = !data && (!record || record.status === RequestStatus.Loading);
  return {
    data,
    isLoading,
    isRevalidating: Boolean(data) && record?.status === RequestStatus.Loading,
    revalidate,
    status: isLoading ? RequestStatus.Loading : (record?.status ?? null),
    ...getRequestError(record),
  };
}

/**
 * Creates a hook that fetches data when a component mounts or its arguments change, unless a fresh
 * result is cached.
 */
export function createUseRequestHook<A, R, D>(thunk: RequestThunk<A, R>, select: DataSelector<D>) {
  // React Compiler only optimizes top-level functions, so `useRequest` contains the actual code.
  return function useDomain(args: ArgsOrFunction<A>, options?: RequestOptions) {
    return useRequest(thunk, select, args, options);
  };
}
