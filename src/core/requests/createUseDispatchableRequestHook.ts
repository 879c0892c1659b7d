import type {Store} from '@reduxjs/toolkit';
import {useState} from 'react';
import {useStore} from 'react-redux';
import {getFirstServerError, isApiError} from '#/core/rest/errors';
import {useAppDispatch} from '#/core/store/hooks';
import {isCacheHit} from './createRequest';
import {getRequestError} from './createUseRequestHook';
import {type ArgsOrFunction, prepareArgsOrReturnError} from './requestArgsHooks';
import type {DataSelector} from './selectors';
import {type RequestOptions, RequestStatus, type RequestThunk} from './types';
import {useDomainData} from './useDomainData';

export const DispatchableHookRequestStatus = {
  /** No request has been dispatched yet. */
  Waiting: 'waiting',
  /** A request was dispatched, but the slice contains no record of this request. */
  StartingUp: 'starting_up',
} as const;
export type DispatchableHookRequestStatus =
  | (typeof DispatchableHookRequestStatus)[keyof typeof DispatchableHookRequestStatus]
  | RequestStatus;

type Dispatch<A, T> = (args: ArgsOrFunction<A>, options?: RequestOptions) => T;

export interface DispatchableResultRecord<A, D> {
  data?: D;
  meta?: {args: A};
  isLoading: boolean;
  /** Returns true if no request was sent, because a fresh result is cached. */
  dispatchRequest: Dispatch<A, boolean | undefined>;
  /** Like `dispatchRequest`, but returns a promise of the data. */
  dispatchAndWait: Dispatch<A, Promise<D | undefined>>;
  status: DispatchableHookRequestStatus;
  error?: unknown;
}

/** Waits until the request with this id has ended, even if another component started it. */
function waitForRequest<A, R, D>(
  store: Store,
  thunk: RequestThunk<A, R>,
  select: DataSelector<D>,
  requestId: string,
): Promise<D | undefined> {
  return new Promise((resolve, reject) => {
    function settleIfFinished(): boolean {
      const slice = thunk.selectDomain(store.getState());
      const record = slice.requests?.[requestId];
      if (record?.status === RequestStatus.Loading) return false;
      if (!record) reject(new Error('The request was removed from the store'));
      else if (record.status === RequestStatus.Failed) reject(getRequestError(record).error);
      else resolve(select(slice, record));
      return true;
    }
    if (settleIfFinished()) return;
    const unsubscribe = store.subscribe(() => {
      if (settleIfFinished()) unsubscribe();
    });
  });
}

function useDispatchableRequest<A, R, D>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D>,
  hookOptions?: RequestOptions,
): DispatchableResultRecord<A, D> {
  const [lastRequest, setLastRequest] = useState<{requestId: string; meta: {args: A}}>();
  const [{record, data} = {}] = useDomainData(
    thunk,
    select,
    lastRequest ? [lastRequest.requestId] : [],
  );
  const dispatch = useAppDispatch();
  const store = useStore();

  const send = (args: A, callOptions?: RequestOptions) => {
    const {requestId} = thunk.getRequestIdAndPagination(args);
    const options = {...hookOptions, ...callOptions};
    // A background request must not replace the request whose state the user sees.
    if (!options.isBackground) setLastRequest({requestId, meta: {args}});
    const cachedRecord = thunk.selectDomain(store.getState()).requests?.[requestId];
    const isCached =
      !thunk.isMutation && isCacheHit(cachedRecord, {...thunk.defaultOptions, ...options});
    return {requestId, isCached, completion: dispatch(thunk(args, options))};
  };

  // These functions must not depend on the response. Otherwise each response would create new
  // functions, and an effect that calls them would run in a loop.
  const dispatchRequest: DispatchableResultRecord<A, D>['dispatchRequest'] = (args, options) => {
    const preparedArgs = prepareArgsOrReturnError(args);
    return preparedArgs instanceof Error ? undefined : send(preparedArgs, options).isCached;
  };
  const dispatchAndWait: DispatchableResultRecord<A, D>['dispatchAndWait'] = async (
    args,
    options,
  ) => {
    const preparedArgs = prepareArgsOrReturnError(args);
    if (preparedArgs instanceof Error) throw preparedArgs;
    const {requestId, completion} = send(preparedArgs, options);
    await completion;
    return waitForRequest(store, thunk, select, requestId);
  };

  const commonResult = {data, meta: lastRequest?.meta, dispatchRequest, dispatchAndWait};
  if (!lastRequest)
    return {...commonResult, isLoading: false, status: DispatchableHookRequestStatus.Waiting};
  return {
    ...commonResult,
    isLoading: record?.status === RequestStatus.Loading,
    status: record?.status ?? DispatchableHookRequestStatus.StartingUp,
    ...getRequestError(record),
  };
}

/**
 * Creates a hook that only sends a request when its `dispatchRequest` is called. Without a
 * selector, the hook returns no data.
 */
export function createUseDispatchableRequestHook<A, R, D = undefined>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D> = () => undefined,
) {
  return function useDomain(options?: RequestOptions) {
    return useDispatchableRequest(thunk, select, options);
  };
}

/**
 * Replaces `dispatchRequest` with a version that returns a promise. The promise resolves with the
 * data, or rejects with the request's error.
 */
export function useAwaitableDispatch<A, D>({
  dispatchAndWait,
  ...result
}: DispatchableResultRecord<A, D>) {
  return {...result, dispatchRequest: dispatchAndWait};
}

/** Returns the server's message for a failed request, or undefined for any other error. */
export function getDispatchableHookError(error: unknown): string | undefined {
  if (!isApiError(error)) return undefined;
  return getFirstServerError(error.response?.data)?.message ?? error.response?.statusText;
}
