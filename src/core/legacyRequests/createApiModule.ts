import type {Action, UnknownAction} from '@reduxjs/toolkit';
import {call, put, takeEvery} from 'redux-saga/effects';
import {isApiError, isInvalidTokenError} from '#/core/rest/errors';
import {callWithSecrets, splitSecrets} from '#/core/rest/secrets';
import {getSessionNumber} from '#/core/store/session';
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
/** Where no argument is secret, it may be a worker that reads the state too. */
type Fetch<A extends unknown[], D> = (
  ...args: A
) => Promise<{data: D}> | Generator<unknown, {data: D}>;

export interface ApiModuleOptions {
  /**
   * Passwords, codes and tokens, by their place among the arguments or by their name in one that is a
   * record: they are sent, and stand in no action or report.
   */
  secretArgs?: readonly (number | string)[];
}

let nextRequestId = 0;
const requestsReducers: RequestsReducer[] = [];
const sagasByType = new Map<string, RequestSaga>();
/** What is really sent, by the arguments that stand in the action. */
const originalArgs = new WeakMap<unknown[], {args: unknown[]; secrets: unknown[]}>();

function removeSecrets<A extends unknown[]>(args: A, names: readonly (number | string)[]): A {
  const parts = args.map((arg, index) => splitSecrets(arg, names.includes(index) ? 'all' : names));
  const publicArgs = parts.map(part => part.publicArgs);
  originalArgs.set(publicArgs, {args, secrets: parts.flatMap(part => part.secrets)});
  return publicArgs as A;
}

export function makeRequestActionCreator<A extends unknown[]>(type: string): Creator<A, A> {
  return (...args) => ({type, payload: args, meta: {requestId: nextRequestId++}});
}

/** The creator's action with the given record merged over its meta. */
export function withMeta<A extends unknown[], P>(create: Creator<A, P>): Creator<[Meta, ...A], P> {
  return (meta, ...args) => {
    const action = create(...args);
    return {...action, meta: {...action.meta, ...meta}};
  };
}

/** The creator's action under a request id of the caller's own. */
export function withRequestId<A extends unknown[], P>(
  create: Creator<A, P>,
): Creator<[number | string, ...A], P> {
  return (requestId, ...args) => withMeta(create)({requestId}, ...args);
}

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

export function allRequestsReducer(
  state: LegacyRequests = {},
  action: UnknownAction,
): LegacyRequests {
  if (!Object.hasOwn((action.meta as object | undefined) ?? {}, 'requestId')) return state;
  return requestsReducers.reduce((next, reduce) => reduce(next, action as LegacyAction), state);
}

export function createSaga<A extends unknown[], D, P>(
  fetchData: Fetch<A, D>,
  success: (payload: P, meta: Meta) => UnknownAction,
  failure: (error: unknown, meta: Meta) => UnknownAction,
  transform: (data: D) => P,
) {
  function send(parameters: A) {
    const original = originalArgs.get(parameters);
    if (!original) return fetchData(...parameters);
    originalArgs.delete(parameters);
    return callWithSecrets(
      original.secrets,
      () => fetchData(...(original.args as A)) as Promise<{data: D}>,
    );
  }

  return function* run({payload: parameters, meta}: LegacyAction<A>): Generator {
    const session = getSessionNumber();
    // An answer for somebody who has signed out must not reach the next user's state.
    const isSameSession = () => session === getSessionNumber();
    const responseMeta = {...meta, parameters};
    try {
      const {data} = (yield call(send, parameters)) as {data: D};
      if (isSameSession()) yield put(success(transform(data), responseMeta));
    } catch (error) {
      if (isSameSession()) yield put(failure(error, responseMeta));
    }
  };
}

/**
 * A request of the older kind: three action types, and a record in the `requests` slice. It has no
 * cache: each one is sent, so a write needs no declaring.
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

/** Sends the requests of every module, also of one that was loaded a moment ago. */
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
