import type {Action, UnknownAction} from '@reduxjs/toolkit';
import {call, put, takeEvery} from 'redux-saga/effects';
import {isApiError, isInvalidTokenError} from '#/core/rest/errors';
import {callWithSecrets, splitSecrets} from '#/core/rest/secrets';
import {getSessionNumber} from '#/core/store/session';
import {runEffect} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';

type Meta = Record<string, unknown> & {requestId?: number | string};

export interface LegacyAction<P = unknown> extends UnknownAction {
  payload: P;
  meta: Meta;
}

export interface LegacyRequestRecord {
  isFetching: boolean;
  error?: unknown;
}

export type LegacyRequests = Record<string, LegacyRequestRecord>;

type Creator<A extends unknown[], P> = (...args: A) => LegacyAction<P>;
type RequestsReducer = (state: LegacyRequests, action: LegacyAction) => LegacyRequests;
type RequestSaga = (action: LegacyAction<never>) => Generator;
/**
 * Sends a request. If `secretArgs` is set, this function must return a promise, because
 * `callWithSecrets` can't wait for a generator.
 */
type Fetch<A extends unknown[], D> = (
  ...args: A
) => Promise<{data: D}> | Generator<unknown, {data: D}>;

export interface ApiModuleOptions {
  /**
   * Positions or field names of arguments such as passwords and tokens. These arguments are sent,
   * but never stored in an action or a crash report.
   */
  secretArgs?: readonly (number | string)[];
}

let nextRequestId = 0;
const requestsReducers: RequestsReducer[] = [];
const sagasByType = new Map<string, RequestSaga>();
/**
 * Maps the public arguments in a request's action to all arguments of the request. Contains only
 * requests with secret arguments.
 */
const originalArgs = new WeakMap<unknown[], {args: unknown[]; secrets: unknown[]}>();

/** Returns the public arguments, and remembers all arguments for `callWithOriginalArgs`. */
function removeSecrets<A extends unknown[]>(args: A, names: readonly (number | string)[]): A {
  // `names` can contain the position of a secret argument, or the names of secret fields.
  const parts = args.map((arg, index) => splitSecrets(arg, names.includes(index) ? 'all' : names));
  const publicArgs = parts.map(part => part.publicArgs);
  originalArgs.set(publicArgs, {args, secrets: parts.flatMap(part => part.secrets)});
  return publicArgs as A;
}

export function makeRequestActionCreator<A extends unknown[]>(type: string): Creator<A, A> {
  return (...args) => ({type, payload: args, meta: {requestId: nextRequestId++}});
}

/** Wraps an action creator so that the caller can add fields to the action's `meta`. */
export function withMeta<A extends unknown[], P>(create: Creator<A, P>): Creator<[Meta, ...A], P> {
  return (meta, ...args) => {
    const action = create(...args);
    return {...action, meta: {...action.meta, ...meta}};
  };
}

/** Wraps an action creator so that the caller can choose the request id. */
export function withRequestId<A extends unknown[], P>(
  create: Creator<A, P>,
): Creator<[number | string, ...A], P> {
  return (requestId, ...args) => withMeta(create)({requestId}, ...args);
}

/** Creates a reducer that stores whether each request of an API module is pending or has failed. */
export function createRequestsReducer(
  requestType: string,
  successType: string,
  failureType: string,
): RequestsReducer {
  return (state, {type, payload, meta}) => {
    const id = String(meta.requestId);
    if (type === requestType) return {...state, [id]: {isFetching: true}};
    if (type === successType) return {...state, [id]: {isFetching: false}};
    if (type === failureType) return {...state, [id]: {isFetching: false, error: payload}};
    return state;
  };
}

/** The reducer of the `requests` slice, which contains the requests of all API modules. */
export function allRequestsReducer(
  state: LegacyRequests = {},
  action: UnknownAction,
): LegacyRequests {
  if (!Object.hasOwn((action.meta as object | undefined) ?? {}, 'requestId')) return state;
  return requestsReducers.reduce((next, reduce) => reduce(next, action as LegacyAction), state);
}

/** Sends all arguments of a request, although its action only contains the public ones. */
function callWithOriginalArgs<A extends unknown[], D>(fetchData: Fetch<A, D>, publicArgs: A) {
  const original = originalArgs.get(publicArgs);
  if (!original) return fetchData(...publicArgs);
  originalArgs.delete(publicArgs);
  return callWithSecrets(
    original.secrets,
    () => fetchData(...(original.args as A)) as Promise<{data: D}>,
  );
}

/** Creates a saga that sends a request and dispatches its result or its error. */
export function createSaga<A extends unknown[], D, P>(
  fetchData: Fetch<A, D>,
  success: (payload: P, meta: Meta) => UnknownAction,
  failure: (error: unknown, meta: Meta) => UnknownAction,
  transform: (data: D) => P,
) {
  return function* run({payload: parameters, meta}: LegacyAction<A>): Generator {
    const session = getSessionNumber();
    // Ignore a response after a sign-out, because it belongs to the previous user.
    const isSameSession = () => session === getSessionNumber();
    const responseMeta = {...meta, parameters};
    try {
      const {data} = yield* runEffect(call(() => callWithOriginalArgs(fetchData, parameters)));
      if (isSameSession()) yield put(success(transform(data), responseMeta));
    } catch (error) {
      if (isSameSession()) yield put(failure(error, responseMeta));
    }
  };
}

/**
 * Creates a request with the older API: three action types, and a record in the `requests` slice.
 * Unlike `createRequest`, this API has no cache, so reads and writes are always sent.
 */
export function createApiModule<A extends unknown[], D, P>(
  requestType: string,
  successType: string,
  failureType: string,
  fetchData: Fetch<A, D>,
  transform: (data: D) => P,
  {secretArgs}: ApiModuleOptions = {},
) {
  const create = makeRequestActionCreator<A>(requestType);
  const request: Creator<A, A> = secretArgs
    ? (...args) => ({...create(...args), payload: removeSecrets(args, secretArgs)})
    : create;
  const success = (payload: P, meta: Meta) => ({type: successType, payload, meta});
  const failure = (payload: unknown, meta: Meta) => ({type: failureType, payload, meta});
  requestsReducers.push(createRequestsReducer(requestType, successType, failureType));
  sagasByType.set(requestType, isolateErrors(createSaga(fetchData, success, failure, transform)));
  return {request, success, failure};
}

/**
 * Sends the requests of all API modules, even if a module is created after this saga has started.
 */
export function* watchAllRequests(): Generator {
  yield takeEvery(
    ({type}: Action) => sagasByType.has(type),
    (action: Action) => sagasByType.get(action.type)?.(action as LegacyAction<never>),
  );
}

export function isRequestFailure(action: Action<string>): boolean {
  return action.type.endsWith('_FAILURE') && isApiError((action as LegacyAction).payload);
}

export function isRequestFailureWithInvalidToken(action: Action<string>): boolean {
  return isRequestFailure(action) && isInvalidTokenError((action as LegacyAction).payload);
}
