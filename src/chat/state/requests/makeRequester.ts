import {createAction, type Reducer} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import logger from '#/core/log/logger';
import {isApiError} from '#/core/rest/errors';
import {createReducer} from '#/core/store/createReducer';
import {getSessionNumber} from '#/core/store/session';
import {randomId} from '#/platform/random';
import {RECONNECTED} from '../connectionState';
import type {ChatContext, ChatThunk} from '../services';
import {dispatchDebounced, RESPONSE_TIMEOUT_MS} from '../timers';

/** The status of a request to which the server didn't respond in time. */
export const TIMED_OUT = 408;

export type TrackedRequest<A> = A & {recordId: string; queryId?: string};

/** Each request belongs to a record, such as a channel. The keys in all fields are record ids. */
export interface TrackerState<A> {
  requests: Record<string, TrackedRequest<A>>;
  /**
   * Contains the id of each record whose request has finished since the last reconnect. Requests
   * that failed with a temporary error (a status above 500) are not included.
   */
  hasRequested: Record<string, true>;
  hasFailed: Record<string, true>;
  errors: Record<string, string>;
}

/** Handlers by action type. They can modify the state, because it is an Immer draft. */
export type TrackerHandlers<A> = Record<string, (state: TrackerState<A>, payload: never) => void>;

export interface RequestFailure {
  status?: number | string;
  errorCode?: string;
}

type Action<P> = {type: string; payload: P};

interface ActionCreator<P> {
  (payload: P): Action<P>;
  type: string;
  match: (action: unknown) => action is Action<P>;
}

/** The finished request. If another device sent the request, only the record's id is known. */
type WithRequest<A, K extends keyof A> = {request: Pick<A, K> & Partial<TrackedRequest<A>>};

type Selector<Props, T> = (state: RootState, props: Props) => T;

export interface Tracker<A, K extends keyof A, R = object> {
  actions: {
    request: ActionCreator<TrackedRequest<A>>;
    success: ActionCreator<R & WithRequest<A, K>>;
    failure: ActionCreator<RequestFailure & WithRequest<A, K>>;
  };
  actionTypes: {REQUEST: string; SUCCESS: string; FAILURE: string};
  /**
   * Resolves with the success or failure action of a REST request. Resolves with undefined if the
   * request was sent as a stanza, because its response arrives later.
   */
  requestMethod: (args: A) => ChatThunk<Promise<Action<unknown> | undefined>>;
  reducer: Reducer<TrackerState<A>>;
  selectRequest: Selector<Pick<A, K>, TrackedRequest<A> | undefined>;
  selectHasRequested: Selector<Pick<A, K>, boolean>;
  selectHasFailed: Selector<Pick<A, K>, boolean>;
  selectError: Selector<Pick<A, K>, string | undefined>;
  /** Returns the first pending request that matches all given fields. */
  selectRequestByFind: Selector<Partial<TrackedRequest<A>>, TrackedRequest<A> | undefined>;
}

interface RequesterOptions<A, K, R> {
  /** The prefix of the three action types. */
  actionId: string;
  /** The argument that contains the record's id. Each record has at most one pending request. */
  recordKey: K;
  stateKey: string;
  /** Whether each request gets a `queryId`, with which its response can be recognized. */
  addQueryId?: boolean;
  /** Arguments that are passed only to `method`, and never appear in an action or in the store. */
  secrets?: (keyof A)[];
  /** How many milliseconds the response to a stanza can take, or false for no time limit. */
  timeLimit?: number | false;
  /**
   * Sends the request. If this returns a promise, the request finishes together with the promise.
   * Otherwise, this has sent a stanza, and the request finishes when the response arrives.
   */
  // biome-ignore lint/suspicious/noConfusingVoidType: a method that sends a stanza returns nothing
  method: (params: A & {queryId: string}, context: ChatContext) => Promise<R> | void;
  /** Additional handlers. They replace built-in handlers for the same action type. */
  customHandlers?: TrackerHandlers<A>;
}

type HttpResponse = {status?: number; data?: {error_code?: string}};

/**
 * Returns the details of a failed request. `error` is an error of the REST client, or the failed
 * response itself.
 */
function getFailureDetails(error: unknown): RequestFailure {
  const payload = (isApiError(error) ? error.response : error) as HttpResponse | undefined;
  return {status: payload?.status, errorCode: payload?.data?.error_code};
}

/**
 * Creates the thunk, actions, reducer and selectors for one kind of request. The state of the
 * requests is tracked separately for each record.
 */
export function makeRequester<A extends object, K extends keyof A & string, R = object>({
  actionId,
  recordKey,
  stateKey,
  addQueryId = false,
  secrets = [],
  timeLimit = RESPONSE_TIMEOUT_MS,
  method,
  customHandlers,
}: RequesterOptions<A, K, R>): Tracker<A, K, R> {
  type State = TrackerState<A>;
  type RecordArgs = Pick<A, K>;
  type RequestPayload = WithRequest<A, K>;

  const actions = {
    request: createAction<TrackedRequest<A>>(`${actionId}_REQUEST`) as ActionCreator<
      TrackedRequest<A>
    >,
    success: createAction<R & RequestPayload>(`${actionId}_SUCCESS`) as ActionCreator<
      R & RequestPayload
    >,
    failure: createAction<RequestFailure & RequestPayload>(`${actionId}_FAILURE`) as ActionCreator<
      RequestFailure & RequestPayload
    >,
  };
  const getRecordId = (record: RecordArgs) => record[recordKey] as string;

  function removePendingRequest(
    state: State,
    {request}: RequestPayload,
    eventName: string,
  ): string {
    if (!request) throw new Error(`request object is required on ${eventName} for correlation`);
    const id = getRecordId(request);
    if (!id) throw new Error(`recordId is required on ${eventName}`);
    delete state.requests[id];
    return id;
  }

  const handlers: TrackerHandlers<A> = {
    [actions.request.type]: (state, request: TrackedRequest<A>) => {
      state.requests[getRecordId(request)] = request;
    },
    [actions.success.type]: (state, payload: RequestPayload) => {
      const id = removePendingRequest(state, payload, 'success');
      state.hasRequested[id] = true;
      delete state.hasFailed[id];
    },
    [actions.failure.type]: (state, payload: RequestFailure & RequestPayload) => {
      const id = removePendingRequest(state, payload, 'failure');
      if (!payload.status) {
        logger.warn('All Failed Requests should have a status field, forcing to 500 now', actionId);
      }
      const status = Number(payload.status || 500);
      if (status >= 400 && status <= 500) {
        state.hasRequested[id] = true;
        state.hasFailed[id] = true;
      }
      if (payload.errorCode) state.errors[id] = payload.errorCode;
    },
    [RECONNECTED]: state => {
      state.hasRequested = {};
    },
    ...customHandlers,
  };
  const initialState: State = {requests: {}, hasRequested: {}, hasFailed: {}, errors: {}};
  const reducer = createReducer(initialState, handlers as never);

  const selectState = (state: RootState): State =>
    (state as unknown as Record<string, State | undefined>)[stateKey] ?? initialState;
  const selectRequest = (state: RootState, props: RecordArgs): TrackedRequest<A> | undefined =>
    selectState(state).requests[getRecordId(props)];

  const failIfPending =
    (request: TrackedRequest<A>): ChatThunk =>
    (dispatch, getState) => {
      if (selectRequest(getState(), request) !== request) return;
      dispatch(actions.failure({status: TIMED_OUT, request}));
    };

  function requestMethod(args: A): ChatThunk<Promise<Action<unknown> | undefined>> {
    if (args[recordKey] === undefined) {
      throw new Error(
        `When making this type of request a value for the given recordKey: ${recordKey} must be present`,
      );
    }
    const params = {...args, ...(addQueryId && {queryId: randomId()})} as A & {queryId: string};
    const publicParams = {...params};
    for (const secret of secrets) delete publicParams[secret];
    const request: TrackedRequest<A> = {...publicParams, recordId: getRecordId(args)};

    return async (dispatch, getState, services) => {
      const session = getSessionNumber();
      dispatch(actions.request(request));
      let pendingCall: ReturnType<typeof method>;
      try {
        pendingCall = method(params, {dispatch, getState, ...services});
      } catch (error) {
        logger.error(error);
        throw error;
      }
      if (!pendingCall) {
        if (timeLimit)
          dispatch(
            dispatchDebounced(
              `${actionId} ${getRecordId(args)}`,
              timeLimit,
              failIfPending(request),
            ),
          );
        return undefined;
      }
      const resultAction = await pendingCall.then(
        result => actions.success({...result, request}),
        error => actions.failure({...publicParams, ...getFailureDetails(error), request}),
      );
      if (session !== getSessionNumber()) return undefined;
      dispatch(resultAction);
      return resultAction;
    };
  }

  return {
    actions,
    actionTypes: {
      REQUEST: actions.request.type,
      SUCCESS: actions.success.type,
      FAILURE: actions.failure.type,
    },
    requestMethod,
    reducer,
    selectRequest,
    selectHasRequested: (state, props) =>
      selectState(state).hasRequested[getRecordId(props)] === true,
    selectHasFailed: (state, props) => selectState(state).hasFailed[getRecordId(props)] === true,
    selectError: (state, props) => selectState(state).errors[getRecordId(props)],
    selectRequestByFind: (state, fields) =>
      Object.values(selectState(state).requests).find(request =>
        (Object.keys(fields) as (keyof A)[]).every(name => request[name] === fields[name]),
      ),
  };
}
