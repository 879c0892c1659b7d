import type {Draft} from '@reduxjs/toolkit';
import {getOwn, isSafeKey, mergeOwn} from '#/core/records';
import {getErrorCode} from '#/core/rest/errors';
import {isResponseOutdated} from './changeTracking';
import {setRequestError, setResult, storeEntity} from './createDomain';
import {getPageKey} from './requestArgs';
import type {DomainState, EntitiesState, FailedAction, SucceededAction} from './types';

type State = Draft<EntitiesState>;

/**
 * Writes an entity from a response to the store. `isOutdated` is true if the stored entity has
 * changed since the request was sent.
 */
export type WriteEntity<E = unknown> = (
  state: Draft<EntitiesState<E>>,
  id: string,
  entity: E,
  isOutdated: boolean,
) => void;

/** The field that contains an entity's id, or a function that computes the id. */
type EntityKey<E, A> = NoInfer<keyof E> | ((entity: E, args: A) => string | undefined);

/** The formats in which services return a list. */
type ListResponse<E> =
  readonly E[] | {items?: readonly E[] | null} | {results?: readonly E[] | null};

const storeUnlessOutdated: WriteEntity = (state, id, entity, isOutdated) => {
  if (!isOutdated) storeEntity(state, id, entity);
};

/** Like `storeEntity`, but keeps existing fields that the new entity lacks. */
export function mergeEntity(state: State, id: string, entity: unknown): void {
  mergeOwn(state.entities, id, entity);
}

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
 * `result` of the request. Ignores an outdated response, unless `writeEntity` uses it. For example,
 * pass `storeEntity` to always store the response to a write.
 */
export function storeOne<E, A>(
  key: EntityKey<E, A>,
  writeEntity: WriteEntity<NoInfer<E>> = storeUnlessOutdated,
) {
  const write = writeEntity as WriteEntity;
  return (state: State, action: SucceededAction<A, E | null | undefined>): void => {
    const id = getEntityKey(key, action.payload, action.meta.request.args);
    if (id === undefined) return;
    write(state, id, action.payload, isResponseOutdated(state, action, id));
    setResult(state, action, id);
  };
}

/**
 * Like `storeOne`, but for a list, which can also be in the response's field `items` or `results`.
 */
export function storeList<E, A>(
  key: EntityKey<E, A>,
  writeEntity: WriteEntity<NoInfer<E>> = storeUnlessOutdated,
) {
  const write = writeEntity as WriteEntity;
  return (state: State, action: SucceededAction<A, ListResponse<E> | null | undefined>): void => {
    const ids: string[] = [];
    for (const entity of getListItems(action.payload)) {
      const id = getEntityKey(key, entity, action.meta.request.args);
      if (id !== undefined) write(state, id, entity, isResponseOutdated(state, action, id));
      // Count invalid rows too, otherwise a full page would be mistaken for a short last page.
      ids.push(id ?? '');
    }
    setResult(state, action, ids);
  };
}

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
