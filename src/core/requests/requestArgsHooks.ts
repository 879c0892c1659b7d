import {useEffect, useEffectEvent} from 'react';
import {useAppDispatch} from '#/core/store/hooks';
import type {RequestOptions, RequestThunk} from './types';

/**
 * Arguments, or a function that throws as long as something in them is not known yet. It may use
 * only what the view has at hand: as long as that is the same, nobody calls it again.
 */
export type ArgsOrFunction<A> = A | (() => A);

/** Calls a function of arguments; while it throws, the binding that uses them is idle. */
export function prepareArgsOrReturnError<A>(args: ArgsOrFunction<A>): A | Error {
  if (typeof args !== 'function') return args;
  try {
    return (args as () => A)();
  } catch (error) {
    return error instanceof Error ? error : new Error(String(error));
  }
}

/**
 * Dispatches a request on mount and whenever its arguments make another request of it. The command
 * decides whether anything is sent. Returns a way to dispatch it again.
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: these say when to ask again
  useEffect(
    () => onChange(),
    [requestId, isIdle, options?.force, options?.forceNew, options?.staleTime],
  );
  return dispatchRequest;
}

/** Whoever takes no held answer at first takes none from before a gap either. */
export const shouldBypassCache = <A, R>(thunk: RequestThunk<A, R>, options?: RequestOptions) => {
  const {force, forceNew, staleTime} = {...thunk.defaultOptions, ...options};
  return Boolean(force || forceNew || staleTime === 0);
};

/** One for all: idle bindings throw at each draw, and a new error would record its stack. */
const MISSING_ARG_ERROR = new Error('An argument is not known yet');

/** For a binding's arguments function: without this value the binding stays idle. */
export function requireArg<T>(value: T | null | undefined | false | ''): T {
  if (!value) throw MISSING_ARG_ERROR;
  return value;
}
