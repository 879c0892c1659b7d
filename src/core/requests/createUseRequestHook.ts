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
  /** Only set while the last request has failed. */
  error?: unknown;
}

/** Returns the error of a failed request, or true if the error is unknown. */
export function getRequestError(record?: RequestRecord): {error?: unknown} {
  return record?.status === RequestStatus.Failed ? {error: record.error || true} : {};
}

function useRequest<A, R, D>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D>,
  args: ArgsOrFunction<A>,
  options?: RequestOptions,
): RequestResultRecord<D> {
  const preparedArgs = prepareArgsOrReturnError(args);
  const {requestId} = thunk.getRequestIdAndPagination(preparedArgs);
  const [{record, data} = {}] = useDomainData(thunk, select, [requestId]);
  const revalidate = useDispatchRequestAction(thunk, preparedArgs, options);
  const isLive = shouldBypassCache(thunk, options);
  const shouldRetryFailures = isLive || record?.shownToViews !== undefined;
  useBackgroundRefetch(revalidate, {
    isLive,
    shouldPollFast: options?.shouldPollFast,
    failureCount: shouldRetryFailures ? record?.failureCount : 0,
  });
  if (preparedArgs instanceof Error) {
    return {isLoading: false, isRevalidating: false, revalidate, status: null};
  }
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
