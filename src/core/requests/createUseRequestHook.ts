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
  /** The first answer is still to come. */
  isLoading: boolean;
  /** The data is being fetched again while the old one is shown. */
  isRevalidating: boolean;
  revalidate: (options?: RequestOptions) => void;
  status: RequestStatus | null;
  /** Only while the last request has failed. */
  error?: unknown;
}

/** The error of a failed request; true when it left none. */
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
  useBackgroundRefetch(revalidate, {
    isLive,
    shouldPollFast: options?.shouldPollFast,
    failureCount: isLive || record?.shownToViews ? record?.failureCount : 0,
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
 * A binding that loads data for as long as a view shows it: fetched on mount and when the arguments
 * change, unless a fresh result is held.
 */
export function createUseRequestHook<A, R, D>(thunk: RequestThunk<A, R>, select: DataSelector<D>) {
  // React Compiler works on functions of a module's top level alone, so the hook stands there.
  return function useDomain(args: ArgsOrFunction<A>, options?: RequestOptions) {
    return useRequest(thunk, select, args, options);
  };
}
