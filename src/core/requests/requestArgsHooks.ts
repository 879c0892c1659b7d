import {useEffect, useEffectEvent} from 'react';
import {useAppDispatch} from '#/core/store/hooks';
import type {RequestOptions, RequestThunk} from './types';

/**
 * The arguments of a request, or a function that throws while some of them are unknown. The
 * function must only use values of the current render, because React Compiler memoizes its result.
 */
export type ArgsOrFunction<A> = A | (() => A);

/**
 * Returns the arguments, or an error while some of them are unknown. Request hooks send no request
 * while they get an error.
 */
export function prepareArgsOrReturnError<A>(args: ArgsOrFunction<A>): A | Error {
  if (typeof args !== 'function') return args;
  try {
    return (args as () => A)();
  } catch (error) {
    return error instanceof Error ? error : new Error(String(error));
  }
}

/**
 * Dispatches a request on mount and when its arguments change, and returns a function to dispatch
 * the request again. Nothing is dispatched while `args` is an error. The thunk itself decides
 * whether it can use a cached result.
 */
export function useDispatchRequestAction<A, R>(
  thunk: RequestThunk<A, R>,
  args: A | Error,
  options?: RequestOptions,
): (override?: RequestOptions) => void {
  const dispatch = useAppDispatch();
  const dispatchRequest = (override?: RequestOptions) => {
    if (!(args instanceof Error)) void dispatch(thunk(args, override ?? options));
  };
  const onChange = useEffectEvent(() => dispatchRequest());
  const {requestId} = thunk.getRequestIdAndPagination(args);
  const isIdle = args instanceof Error;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each value triggers a new request
  useEffect(
    () => onChange(),
    [requestId, isIdle, options?.force, options?.forceNew, options?.staleTime],
  );
  return dispatchRequest;
}

/** Whether a hook never uses a cached result. Such a hook also refetches after a reconnect. */
export const shouldBypassCache = <A, R>(thunk: RequestThunk<A, R>, options?: RequestOptions) => {
  const {force, forceNew, staleTime} = {...thunk.defaultOptions, ...options};
  return Boolean(force || forceNew || staleTime === 0);
};

/** Idle hooks throw this error in every render. Reuse it, because creating an error is slow. */
const MISSING_ARG_ERROR = new Error('A request argument is still unknown');

/** Returns the value, or throws while it is unknown, so that the request hook stays idle. */
export function skipIfMissing<T>(value: T | null | undefined | false | ''): T {
  if (!value) throw MISSING_ARG_ERROR;
  return value;
}
