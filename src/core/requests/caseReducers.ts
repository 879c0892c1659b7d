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

/** The field that holds a record's id, or how to make the id of the record and the arguments. */
type EntityKey<E, A> = NoInfer<keyof E> | ((entity: E, args: A) => string | undefined);

/** The forms in which the services answer with a list. */
type ListResponse<E> =
  readonly E[] | {items?: readonly E[] | null} | {results?: readonly E[] | null};

/** Unlike `storeEntity`, it keeps the held fields that the new record lacks. */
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

/** A success case: the answer is stored under its key, which becomes the request's result. */
export function storeOne<E, A>(key: EntityKey<E, A>, writeEntity: WriteEntity = storeEntity) {
  return (state: State, action: SucceededAction<A, E | null | undefined>): void => {
    const id = getEntityKey(key, action.payload, action.meta.request.args);
    if (id === undefined) return;
    writeEntity(state, id, action.payload);
    setResult(state, action, id);
  };
}

/** The same for each record of a list, or of the answer's `items` or `results`, in their order. */
export function storeList<E, A>(key: EntityKey<E, A>, writeEntity: WriteEntity = storeEntity) {
  return (state: State, action: SucceededAction<A, ListResponse<E> | null | undefined>): void => {
    const ids: string[] = [];
    for (const entity of getListItems(action.payload)) {
      const id = getEntityKey(key, entity, action.meta.request.args);
      if (id !== undefined) writeEntity(state, id, entity);
      // A row that can't be read still counts: a shorter page would be the last.
      ids.push(id ?? '');
    }
    setResult(state, action, ids);
  };
}

type TrackedState = State & ChangeTracking;

const withOutdatedCheck =
  (state: TrackedState, action: RequestAction, writeEntity: WriteEntity): WriteEntity =>
  (_, id, entity) => {
    if (!isResponseOutdated(state, action, id)) writeEntity(state, id, entity);
  };

/** The cases of a request: as `storeOne`, but a record that has changed since it began stays. */
export const storeOneUnlessOutdated = <E, A>(
  key: EntityKey<E, A>,
  writeEntity: WriteEntity = storeEntity,
) => ({
  request: trackRequestStart,
  success: (state: TrackedState, action: SucceededAction<A, E | null | undefined>) =>
    storeOne(key, withOutdatedCheck(state, action, writeEntity))(state, action),
});

/** The same for `storeList`. */
export const storeListUnlessOutdated = <E, A>(
  key: EntityKey<E, A>,
  writeEntity: WriteEntity = storeEntity,
) => ({
  request: trackRequestStart,
  success: (state: TrackedState, action: SucceededAction<A, ListResponse<E> | null | undefined>) =>
    storeList(key, withOutdatedCheck(state, action, writeEntity))(state, action),
});

/** A success case: the answer is kept whole, under the arguments that asked for it. */
export const storePage = storeOne<unknown, unknown>((_, args) => getPageKey(args));

/** The body with which a service answers when an upload has become somebody's picture. */
export interface UploadResponse {
  payload?: {uploadUrl?: string};
}

/** A success case: the held record of the argument `id` shows the uploaded picture. */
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

/** A failure case: the request's error is the code of the failure, where it has one. */
export function storeErrorCode(state: Draft<DomainState>, action: FailedAction): void {
  setRequestError(state, action, getErrorCode(action.payload) ?? action.payload);
}
