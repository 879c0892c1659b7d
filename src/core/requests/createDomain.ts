import {createNextState, current, type Draft, isDraft, type UnknownAction} from '@reduxjs/toolkit';
import isEqual from 'fast-deep-equal';
import {isSafeKey} from '#/core/records';
import {isMissingRecordError, isNotFound} from '#/core/rest/errors';
import {clientTimeNow} from '#/core/time/clock';
import {createChangeTracking, isResponseOutdated, trackRequestStart} from './changeTracking';
import type {
  DomainState,
  EntitiesState,
  FailedAction,
  PendingAction,
  RequestRecord,
  RequestResult,
  RequestThunk,
  SingletonState,
  SucceededAction,
} from './types';
import {RequestStatus} from './types';

export const defaultDraftRequest: RequestRecord = {
  error: null,
  lastRequested: null,
  status: null,
  result: null,
};

export function isDomain(value: unknown): value is EntitiesState {
  return typeof value === 'object' && value !== null && 'entities' in value;
}

/** Whether a slice contains a single entity instead of a map of entities. */
export function isSingletonDomain(value: unknown): value is SingletonState {
  return typeof value === 'object' && value !== null && 'entity' in value;
}

export function createEntitiesState<E>(): EntitiesState<E> {
  return {entities: {}, requests: {}, ...createChangeTracking()};
}

export function createSingletonState<E>(entity: E): SingletonState<E> {
  return {entity, requests: {}, ...createChangeTracking()};
}

type CaseReducer<S, X> = (state: Draft<S>, action: X) => void;

export interface RequestHandlers<S, A, R> {
  request?: CaseReducer<S, PendingAction<A>>;
  /** Set this to false to ignore the response. The request's status is still tracked. */
  success?: CaseReducer<S, SucceededAction<A, R>> | false;
  failure?: CaseReducer<S, FailedAction<A>>;
}

type TypedCreator<X> = {type: string} & ((...args: never[]) => X);

export interface DomainReducer<S> {
  (state: S | undefined, action: UnknownAction): S;
  domain: string;
  addCase: <X extends UnknownAction>(
    creators: TypedCreator<X> | readonly TypedCreator<X>[],
    reduce: CaseReducer<S, X>,
  ) => DomainReducer<S>;
  addRequest: <A, R>(
    thunk: RequestThunk<A, R>,
    handlers?: RequestHandlers<S, A, R>,
  ) => DomainReducer<S>;
  addSocket: <P = unknown, M = Record<string, unknown>>(
    dataActionType: string,
    reduce: CaseReducer<S, {type: string; payload: P; meta: M}>,
  ) => DomainReducer<S>;
}

const ID_KEYS = ['id', 'guid', '_id'] as const;

function isEntity(value: unknown): value is Record<string, unknown> {
  return (
    typeof value === 'object' && value !== null && ID_KEYS.some(key => Object.hasOwn(value, key))
  );
}

/** Returns the first non-empty value of `id`, `guid` and `_id`, if that is a valid key. */
export function getEntityId(entity: unknown): string | undefined {
  if (!isEntity(entity)) return undefined;
  const id = ID_KEYS.map(key => entity[key]).find(
    value => value !== undefined && value !== null && value !== '',
  );
  return typeof id === 'string' && isSafeKey(id) ? id : undefined;
}

/** Stores the error of a request. Failure reducers can use this to store a different error. */
export function setRequestError(
  state: Draft<DomainState>,
  {meta}: FailedAction,
  error: unknown,
): void {
  const record = state.requests?.[meta.request.id];
  if (record) record.error = error;
}

export function defaultFailureHandler(state: Draft<DomainState>, action: FailedAction): void {
  setRequestError(state, action, action.payload);
}

/**
 * Reads a property of an Immer draft without creating a draft for its value. Immer would otherwise
 * copy the whole parent object.
 */
function readWithoutDraft(draft: object, key: string): unknown {
  const value: unknown = Object.getOwnPropertyDescriptor(draft, key)?.value;
  return isDraft(value) ? current(value) : value;
}

/**
 * Stores an entity, unless it equals the existing one. Replacing an equal entity would rerender
 * components and make Immer copy the map of all entities.
 */
export function storeEntity(state: Draft<EntitiesState>, id: string, entity: unknown): void {
  if (isSafeKey(id) && !isEqual(readWithoutDraft(state.entities, id), entity))
    state.entities[id] = entity;
}

/**
 * Stores which entities a request returned, so that selectors can find them. Success reducers that
 * store the data themselves must call this.
 */
export function setResult(
  state: Draft<DomainState>,
  {meta}: SucceededAction,
  result: RequestResult,
): void {
  const record = state.requests[meta.request.id];
  if (record) record.result = result;
}

/**
 * Stores an entity from a response under its own id, unless it has changed since the request was
 * sent. Returns the id. Without a valid id, nothing happens.
 */
function storeWithOwnId(
  state: Draft<EntitiesState>,
  action: SucceededAction,
  entity: unknown,
): string | undefined {
  const id = getEntityId(entity);
  if (id !== undefined && !isResponseOutdated(state, action, id)) storeEntity(state, id, entity);
  return id;
}

/**
 * The default success reducer. Stores the entities in the response under their own ids. In a
 * singleton domain, the response replaces the only entity.
 */
function storeResponse(state: Draft<DomainState>, action: SucceededAction): void {
  const {payload} = action;
  if (!payload) return;
  if (isSingletonDomain(state)) {
    // Keep an equal entity, so that components don't rerender.
    if (!isEqual(readWithoutDraft(state, 'entity'), payload)) state.entity = payload;
    return;
  }
  // Store nothing if the request has no record, because selectors need that record to find
  // entities.
  if (!state.requests?.[action.meta.request.id]) return;
  const entities = Array.isArray(payload) ? payload.filter(isEntity) : [];
  const isEmptyList = Array.isArray(payload) && payload.length === 0;
  if (entities.length || isEmptyList) {
    const ids = entities
      .map(entity => storeWithOwnId(state, action, entity))
      .filter(id => id !== undefined);
    setResult(state, action, ids);
  } else if (isEntity(payload)) {
    const id = storeWithOwnId(state, action, payload);
    if (id !== undefined) setResult(state, action, id);
  } else if (process.env.NODE_ENV !== 'production') {
    console.warn(
      `None of 'id', 'guid', '_id' properties are found in '${action.type}' payload. The payload will be ignored`,
      payload,
    );
  }
}

/**
 * Creates the reducer for one kind of server data. Its state contains the loaded entities and a
 * record of each request. With `disableDefaultFailureHandler`, a record only contains the message
 * of an error and not the whole error.
 */
export function createDomain<S extends DomainState>(
  domain: string,
  initialState: S,
  options: {disableDefaultFailureHandler?: boolean} = {},
): DomainReducer<S> {
  // biome-ignore lint/suspicious/noExplicitAny: each case reducer is typed where it is registered
  const caseReducers = new Map<string, CaseReducer<any, any>[]>();

  function register<X>(type: string, reduce: CaseReducer<S, X>): void {
    const registered = caseReducers.get(type);
    if (registered) registered.push(reduce);
    else caseReducers.set(type, [reduce]);
  }

  function updateRequestRecord(
    state: Draft<S>,
    id: string,
    change: (record: RequestRecord) => Partial<RequestRecord>,
  ): void {
    const record = state.requests[id] ?? defaultDraftRequest;
    state.requests[id] = {...record, ...change(record)};
  }

  const reducer = ((state: S = initialState, action: UnknownAction) => {
    const reducers = caseReducers.get(action.type);
    if (!reducers) return state;
    return createNextState(state, draft => {
      for (const reduce of reducers) reduce(draft, action);
    });
  }) as DomainReducer<S>;

  reducer.domain = domain;

  reducer.addCase = (creators, reduce) => {
    for (const creator of Array.isArray(creators) ? creators : [creators]) {
      register(creator.type, reduce);
    }
    return reducer;
  };

  reducer.addRequest = <A, R>(
    thunk: RequestThunk<A, R>,
    handlers: RequestHandlers<S, A, R> = {},
  ) => {
    if (!thunk) {
      throw new Error(
        `Failed to add request to domain ${domain}.\nOne of possible reasons is a circular dependency between reducer and actions modules,\nensure that they don't mutually import from each other by extracting the code to another file.      \n`,
      );
    }
    if (thunk.domain !== domain) throw new Error(`Domain mismatch (${thunk.domain})`);

    register<PendingAction<A>>(thunk.request.type, (state, action) => {
      const {request} = action.meta;
      updateRequestRecord(state, request.id, ({status, error, pagination, shownToViews}) => ({
        status: RequestStatus.Loading,
        lastRequested: clientTimeNow(),
        shownToViews:
          request.isBackground && status
            ? (shownToViews ?? {status, error, pagination})
            : undefined,
        ...(request.pagination && {pagination: request.pagination}),
      }));
      trackRequestStart(state, action);
    });
    register<PendingAction<A>>(thunk.movedToForeground.type, (state, {meta: {request}}) =>
      updateRequestRecord(state, request.id, () => ({shownToViews: undefined})),
    );
    register<SucceededAction<A, R>>(thunk.success.type, (state, {meta: {request}}) =>
      updateRequestRecord(state, request.id, ({pagination}) => ({
        status: RequestStatus.Loaded,
        failureCount: undefined,
        shownToViews: undefined,
        ...(request.pagination &&
          pagination && {
            pagination: {
              ...pagination,
              totalCount: request.pagination.totalCount,
              hasMore: request.pagination.hasMore,
            },
          }),
      })),
    );
    register<FailedAction<A>>(thunk.failure.type, (state, {payload, meta: {request}}) =>
      updateRequestRecord(state, request.id, ({failureCount = 0, shownToViews, result}) => ({
        status: RequestStatus.Failed,
        error: (payload as {message?: unknown} | undefined)?.message,
        // Don't count a 404 as a failure, because a retry wouldn't help.
        failureCount: isNotFound(payload) ? undefined : failureCount + 1,
        // `shownToViews` hides the failure of a background request from components. Remove it if
        // the data doesn't exist on the server, because components must show that.
        shownToViews: isMissingRecordError(payload, result) ? undefined : shownToViews,
      })),
    );

    if (handlers.request) register(thunk.request.type, handlers.request);
    if (handlers.success !== false) {
      register(
        thunk.success.type,
        handlers.success ?? (storeResponse as unknown as CaseReducer<S, SucceededAction<A, R>>),
      );
    }
    if (handlers.failure) register(thunk.failure.type, handlers.failure);
    else if (!options.disableDefaultFailureHandler) {
      register(thunk.failure.type, defaultFailureHandler as CaseReducer<S, FailedAction<A>>);
    }
    return reducer;
  };

  reducer.addSocket = (dataActionType, reduce) => {
    register(dataActionType, reduce);
    return reducer;
  };

  return reducer;
}
