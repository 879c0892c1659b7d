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
  /** Nothing has been dispatched yet. */
  Waiting: 'waiting',
  /** Dispatched, but the slice holds no record of it. */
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
  /** Returns true when a fresh result was held, so that nothing was sent. */
  dispatchRequest: Dispatch<A, boolean | undefined>;
  /** The same, as a promise of the data; see `useAwaitableDispatch`. */
  dispatchAndWait: Dispatch<A, Promise<D | undefined>>;
  status: DispatchableHookRequestStatus;
  error?: unknown;
}

/** Waits for the request of this id to end, whoever has begun it. */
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
      if (!record) reject(new Error('The request was given up'));
      else if (record.status === RequestStatus.Failed) reject(record.error || true);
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
  bindingOptions?: RequestOptions,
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
    const options = {...bindingOptions, ...callOptions};
    // What no player has asked for takes the place of nothing that they have.
    if (!options.isBackground) setLastRequest({requestId, meta: {args}});
    const cachedRecord = thunk.selectDomain(store.getState()).requests?.[requestId];
    const isCached =
      !thunk.isMutation && isCacheHit(cachedRecord, {...thunk.defaultOptions, ...options});
    return {requestId, isCached, completion: dispatch(thunk(args, options))};
  };

  // Each by itself: a new answer must not make a new function, or an effect that calls it loops.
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

/** A binding that sends nothing until it is told to. Without a selector it gives no data. */
export function createUseDispatchableRequestHook<A, R, D = undefined>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D> = () => undefined,
) {
  return function useDomain(options?: RequestOptions) {
    return useDispatchableRequest(thunk, select, options);
  };
}

/**
 * The same binding with a `dispatchRequest` that can be awaited: every call is fulfilled with the
 * data, or rejected with the error that the request has left.
 */
export function useAwaitableDispatch<A, D>({
  dispatchAndWait,
  ...result
}: DispatchableResultRecord<A, D>) {
  return {...result, dispatchRequest: dispatchAndWait};
}

/** What the server says about a failed request, for a toast; nothing for any other error. */
export function getDispatchableHookError(error: unknown): string | undefined {
  if (!isApiError(error)) return undefined;
  return getFirstServerError(error.response?.data)?.message ?? error.response?.statusText;
}
