import type {Action, UnknownAction} from '@reduxjs/toolkit';
import {call, fork, put, takeEvery} from 'redux-saga/effects';
import {isApiError, isTokenRefusal} from '#/core/rest/errors';
import {currentSession} from '#/core/store/session';
import {contain, guard} from '#/core/workers/guard';
import {BufferedStream} from './bufferedStream';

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
type Worker = () => Generator;

let nextRequestId = 0;
const requestsReducers: RequestsReducer[] = [];
const watchWorkers = new BufferedStream<Worker>();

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
  fetchData: (...args: A) => Promise<{data: D}>,
  success: (payload: P, meta: Meta) => UnknownAction,
  failure: (error: unknown, meta: Meta) => UnknownAction,
  transform: (data: D) => P,
) {
  return function* run({payload: parameters, meta}: LegacyAction<A>): Generator {
    const session = currentSession();
    // An answer for somebody who has signed out must not reach the next user's state.
    const isWanted = () => session === currentSession();
    const answerMeta = {...meta, parameters};
    try {
      const {data} = (yield call(fetchData, ...parameters)) as {data: D};
      if (isWanted()) yield put(success(transform(data), answerMeta));
    } catch (error) {
      if (isWanted()) yield put(failure(error, answerMeta));
    }
  };
}

export function createWatchSaga<A extends unknown[]>(
  requestType: string,
  run: (action: LegacyAction<A>) => Generator,
): Worker {
  return function* watch() {
    yield takeEvery(requestType, contain(run));
  };
}

/** A request of the older kind: three action types, and a record in the `requests` slice. */
export function createApiModule<A extends unknown[], D, P>(
  requestType: string,
  successType: string,
  failureType: string,
  fetchData: (...args: A) => Promise<{data: D}>,
  transform: (data: D) => P,
) {
  const request = makeRequestActionCreator<A>(requestType);
  const success = (payload: P, meta: Meta) => ({type: successType, payload, meta});
  const failure = (payload: unknown, meta: Meta) => ({type: failureType, payload, meta});
  requestsReducers.push(createRequestsReducer(requestType, successType, failureType));
  watchWorkers.add(
    createWatchSaga(requestType, createSaga(fetchData, success, failure, transform)),
  );
  return {request, success, failure};
}

/** Starts the worker of every module, also of modules that are loaded later. */
export function* watchAllRequests(): Generator {
  let offset = 0;
  while (true) {
    const workers = (yield call([watchWorkers, watchWorkers.read], offset)) as Worker[];
    for (const worker of workers) yield fork(guard(worker));
    offset += workers.length;
  }
}

export function isRequestFailure(action: Action<string>): boolean {
  return action.type.endsWith('_FAILURE') && isApiError((action as LegacyAction).payload);
}

export function isRequestFailureWithInvalidToken(action: Action<string>): boolean {
  return isRequestFailure(action) && isTokenRefusal((action as LegacyAction).payload);
}
