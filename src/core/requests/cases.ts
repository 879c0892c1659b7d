import type {Draft} from '@reduxjs/toolkit';
import {getOwn, isSafeKey, mergeOwn} from '#/core/records';
import {errorCode} from '#/core/rest/errors';
import {setError, setResult, storeEntity} from './createDomain';
import {isOvertaken, noteAsked, type OfRequest, type Overtaking} from './overtaking';
import {pageKey} from './requestArgs';
import type {DomainState, EntitiesState, FailedAction, SucceededAction} from './types';

type State = Draft<EntitiesState>;
type Store = (state: State, id: string, entity: unknown) => void;

/** The field that holds a record's id, or how to make the id of the record and the arguments. */
type KeyOf<E, A> = NoInfer<keyof E> | ((entity: E, args: A) => string | undefined);

/** The forms in which the services answer with a list. */
type Listed<E> = readonly E[] | {items?: readonly E[] | null} | {results?: readonly E[] | null};

/** Unlike `storeEntity`, it keeps the held fields that the new record lacks. */
export const mergeEntity: Store = (state, id, entity) => mergeOwn(state.entities, id, entity);

function idOf<E, A>(key: KeyOf<E, A>, entity: E | null | undefined, args: A): string | undefined {
  if (!entity) return undefined;
  const id = typeof key === 'function' ? key(entity, args) : entity[key];
  return isSafeKey(id) && id !== '' ? String(id) : undefined;
}

function listOf<E>(answer: Listed<E> | null | undefined): readonly E[] {
  const {items, results} = (answer ?? {}) as Record<string, unknown>;
  return [answer, items, results].find(Array.isArray) ?? [];
}

/** A success case: the answer is stored under its key, which becomes the request's result. */
export function storeOne<E, A>(key: KeyOf<E, A>, store: Store = storeEntity) {
  return (state: State, action: SucceededAction<A, E | null | undefined>): void => {
    const id = idOf(key, action.payload, action.meta.request.args);
    if (id === undefined) return;
    store(state, id, action.payload);
    setResult(state, action, id);
  };
}

/** The same for each record of a list, or of the answer's `items` or `results`, in their order. */
export function storeList<E, A>(key: KeyOf<E, A>, store: Store = storeEntity) {
  return (state: State, action: SucceededAction<A, Listed<E> | null | undefined>): void => {
    const ids: string[] = [];
    for (const entity of listOf(action.payload)) {
      const id = idOf(key, entity, action.meta.request.args);
      if (id !== undefined) store(state, id, entity);
      // A row that can't be read still counts: a shorter page would be the last.
      ids.push(id ?? '');
    }
    setResult(state, action, ids);
  };
}

type GuardedState = State & Overtaking;

const unlessOvertaken =
  (state: GuardedState, action: OfRequest, store: Store): Store =>
  (_, id, entity) => {
    if (!isOvertaken(state, action, id)) store(state, id, entity);
  };

/** The cases of a request: as `storeOne`, but a record that has changed since it began stays. */
export const storeOneUnlessOvertaken = <E, A>(key: KeyOf<E, A>, store: Store = storeEntity) => ({
  request: noteAsked,
  success: (state: GuardedState, action: SucceededAction<A, E | null | undefined>) =>
    storeOne(key, unlessOvertaken(state, action, store))(state, action),
});

/** The same for `storeList`. */
export const storeListUnlessOvertaken = <E, A>(key: KeyOf<E, A>, store: Store = storeEntity) => ({
  request: noteAsked,
  success: (state: GuardedState, action: SucceededAction<A, Listed<E> | null | undefined>) =>
    storeList(key, unlessOvertaken(state, action, store))(state, action),
});

/** A success case: the answer is kept whole, under the arguments that asked for it. */
export const storePage = storeOne<unknown, unknown>((_, args) => pageKey(args));

/** The body with which a service answers when an upload has become somebody's picture. */
export interface UploadAnswer {
  payload?: {uploadUrl?: string};
}

/** A success case: the held record of the argument `id` shows the uploaded picture. */
export function setUploadedImage<F extends string>(field: F) {
  return (
    state: {entities: Record<string, {[_ in F]?: string | null}>},
    {payload: body, meta}: SucceededAction<{id: string}, UploadAnswer | undefined>,
  ): void => {
    const entity = getOwn(state.entities, meta.request.args.id);
    const url = body?.payload?.uploadUrl;
    if (entity && url) entity[field] = url;
  };
}

/** A failure case: the request's error is the code of the failure, where it has one. */
export function keepErrorCode(state: Draft<DomainState>, action: FailedAction): void {
  setError(state, action, errorCode(action.payload) ?? action.payload);
}
