import type {Draft} from '@reduxjs/toolkit';
import {getOwn, isSafeKey, mergeOwn} from '#/core/records';
import {getErrorCode} from '#/core/rest/errors';
import {
  type ChangeTracking,
  isResponseOutdated,
  type RequestAction,
  trackRequestStart,
} from './changeTracking';
import {setRequestError, setResult, storeEntity} from './createDomain';
import {getPageKey} from './requestArgs';
import type {DomainState, EntitiesState, FailedAction, SucceededAction} from './types';

type State = Draft<EntitiesState>;
type WriteEntity = (state: State, id: string, entity: unknown) => void;

/** The field that contains an entity's id, or a function that computes the id. */
type EntityKey<E, A> = NoInfer<keyof E> | ((entity: E, args: A) => string | undefined);

/** The formats in which services return a list. */
type ListResponse<E> =
  readonly E[] | {items?: readonly E[] | null} | {results?: readonly E[] | null};

/** Like `storeEntity`, but keeps existing fields that the new entity lacks. */
export const mergeEntity: WriteEntity = (state, id, entity) => mergeOwn(state.entities, id, entity);

function getEntityKey<E, A>(
  key: EntityKey<E, A>,
  entity: E | null | undefined,
  args: A,
): string | undefined {
  if (!entity) return undefined;
  const id = typeof key === 'function' ? key(entity, args) : entity[key];
  return isSafeKey(id) && id !== '' ? String(id) : undefined;
}

function getListItems<E>(response: ListResponse<E> | null | undefined): readonly E[] {
  const {items, results} = (response ?? {}) as Record<string, unknown>;
  return [response, items, results].find(Array.isArray) ?? [];
}

/**
 * Creates a success reducer that stores the response as one entity, and the entity's id as the
 * `result` of the request.
 */
export function storeOne<E, A>(key: EntityKey<E, A>, writeEntity: WriteEntity = storeEntity) {
  return (state: State, action: SucceededAction<A, E | null | undefined>): void => {
    const id = getEntityKey(key, action.payload, action.meta.request.args);
    if (id === undefined) return;
    writeEntity(state, id, action.payload);
    setResult(state, action, id);
  };
}

/**
 * Like `storeOne`, but for a list, which can also be in the response's field `items` or `results`.
 */
export function storeList<E, A>(key: EntityKey<E, A>, writeEntity: WriteEntity = storeEntity) {
  return (state: State, action: SucceededAction<A, ListResponse<E> | null | undefined>): void => {
    const ids: string[] = [];
    for (const entity of getListItems(action.payload)) {
      const id = getEntityKey(key, entity, action.meta.request.args);
      if (id !== undefined) writeEntity(state, id, entity);
      // Count invalid rows too, otherwise a full page would be mistaken for a short last page.
      ids.push(id ?? '');
    }
    setResult(state, action, ids);
  };
}

type TrackedState = State & ChangeTracking;

/** Wraps `writeEntity` so that it skips entities that have changed since the request started. */
const withOutdatedCheck =
  (state: TrackedState, action: RequestAction, writeEntity: WriteEntity): WriteEntity =>
  (_, id, entity) => {
    if (!isResponseOutdated(state, action, id)) writeEntity(state, id, entity);
  };

/** Like `storeOne`, but keeps an entity that has changed since the request started. */
export const storeOneUnlessOutdated = <E, A>(
  key: EntityKey<E, A>,
  writeEntity: WriteEntity = storeEntity,
) => ({
  request: trackRequestStart,
  success: (state: TrackedState, action: SucceededAction<A, E | null | undefined>) =>
    storeOne(key, withOutdatedCheck(state, action, writeEntity))(state, action),
});

/** Like `storeList`, but keeps entities that have changed since the request started. */
export const storeListUnlessOutdated = <E, A>(
  key: EntityKey<E, A>,
  writeEntity: WriteEntity = storeEntity,
) => ({
  request: trackRequestStart,
  success: (state: TrackedState, action: SucceededAction<A, ListResponse<E> | null | undefined>) =>
    storeList(key, withOutdatedCheck(state, action, writeEntity))(state, action),
});

/** Stores the whole response as one entity, with the request's arguments as its key. */
export const storePage = storeOne<unknown, unknown>((_, args) => getPageKey(args));

/** The response to the upload of a picture. */
export interface UploadResponse {
  payload?: {uploadUrl?: string};
}

/** Creates a success reducer that writes the uploaded picture's URL to a field of the entity. */
export function setUploadedImage<F extends string>(field: F) {
  return (
    state: {entities: Record<string, {[_ in F]?: string | null}>},
    {payload: body, meta}: SucceededAction<{id: string}, UploadResponse | undefined>,
  ): void => {
    const entity = getOwn(state.entities, meta.request.args.id);
    const url = body?.payload?.uploadUrl;
    if (entity && url) entity[field] = url;
  };
}

/** A failure reducer that stores the error's code, or the whole error if it has no code. */
export function storeErrorCode(state: Draft<DomainState>, action: FailedAction): void {
  setRequestError(state, action, getErrorCode(action.payload) ?? action.payload);
}
