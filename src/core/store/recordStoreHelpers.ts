import {createNextState, type UnknownAction} from '@reduxjs/toolkit';
import isEqual from 'fast-deep-equal';
import type {RootState} from '#/app/rootReducer';
import {addIds} from '#/core/lists';
import {ensureArray} from '#/core/payloads';
import {deepMerge, getOwn, isRecord, isSafeKey, type Key, setOwn} from '#/core/records';

// Handlers and selectors for slices that contain records by id. A handler returns the same state
// object if nothing has changed.

export type Records<T> = Record<string, T>;

export interface Normalized {
  /** Records by id, grouped by the name of their slice. */
  entities?: Record<string, object | undefined>;
  result?: string | string[];
}

type WithPayload<P> = {payload: P};
type Id = Key | null | undefined;

// biome-ignore lint/suspicious/noExplicitAny: each handler knows the format of its own action
export type Handler<S> = (state: S, action: any) => S;

export function makeReducer<S>(makeInitialState: () => S, handlers: Records<Handler<NoInfer<S>>>) {
  return (state: S = makeInitialState(), action: UnknownAction): S => {
    const handler = getOwn(handlers, action.type);
    return handler ? handler(state, action) : state;
  };
}

export const makeEmptyObject = <T>(): Records<T> => ({});

export function omitRecords<T>(state: Records<T>, ids: readonly string[]): Records<T> {
  const existing = ids.filter(id => Object.hasOwn(state, id));
  if (existing.length === 0) return state;
  const next = {...state};
  for (const id of existing) delete next[id];
  return next;
}

function addFlags<T>(state: Records<T | true>, ids: readonly string[]): Records<T | true> {
  const missing = ids.filter(id => getOwn(state, id) !== true);
  if (missing.length === 0) return state;
  const next = {...state};
  for (const id of missing) setOwn(next, id, true);
  return next;
}

function mergeIfChanged(existing: unknown, record: unknown): unknown {
  if (record === undefined || isEqual(existing, record)) return existing;
  if (!isRecord(existing) || !isRecord(record)) return record;
  return createNextState(existing, draft => deepMerge(draft, record));
}

/**
 * Creates a handler that merges the payload's records into the slice. Only changed records get an
 * Immer draft, because drafts of thousands of users in a large chat room would be slow.
 */
export function makeMergeEntities(stateKey: string) {
  return <S extends object>(state: S, {payload}: WithPayload<Normalized | undefined>): S => {
    const existing = state as Records<unknown>;
    const records = (payload?.entities?.[stateKey] ?? {}) as Records<unknown>;
    let next: Records<unknown> | undefined;
    for (const id of Object.keys(records).filter(isSafeKey)) {
      const record = mergeIfChanged(existing[id], records[id]);
      if (record === existing[id]) continue;
      next ??= {...existing};
      next[id] = record;
    }
    return (next ?? state) as S;
  };
}

export function makeDeleteEntities(stateKey: string) {
  return <T>(state: Records<T>, {payload}: WithPayload<Normalized | undefined>) =>
    omitRecords(state, Object.keys(payload?.entities?.[stateKey] ?? {}));
}

export const resultDeletesEntities = <T>(state: Records<T>, {payload}: WithPayload<Normalized>) =>
  omitRecords(state, ensureArray(payload.result));

export const resultDeletesFlags = resultDeletesEntities;

export const resultCreatesFlags = <T>(
  state: Records<T | true>,
  {payload}: WithPayload<Normalized>,
) => addFlags(state, ensureArray(payload.result));

export const payloadCreatesFlags = <T>(
  state: Records<T | true>,
  {payload}: WithPayload<string[]>,
) => addFlags(state, payload);

/**
 * Creates a handler for slices that contain a list of ids for each record. The handler appends new
 * ids to the list of one record, or inserts them at the start if `unshift` is set.
 */
export function makeAddMultiToLeafArray<P>(
  getRecordId: (payload: P) => Id,
  getLeaves: (payload: P) => readonly string[],
  {unshift = false} = {},
) {
  return (state: Records<string[]>, {payload}: WithPayload<P>): Records<string[]> => {
    const id = getRecordId(payload);
    if (!isSafeKey(id)) return state;
    const existing = state[id];
    const merged = addIds(existing, getLeaves(payload));
    if (merged.length === existing?.length) return state;
    return {
      ...state,
      [id]: unshift && existing ? [...merged.slice(existing.length), ...existing] : merged,
    };
  };
}

export function makeAddToLeafArray<P>(
  getRecordId: (payload: P) => Id,
  getLeaf: (payload: P) => string,
) {
  return makeAddMultiToLeafArray(getRecordId, payload => [getLeaf(payload)]);
}

export function makeRemoveFromLeafArray<P>(
  getRecordId: (payload: P) => Id,
  getLeaf: (payload: P) => string,
) {
  return (state: Records<string[]>, {payload}: WithPayload<P>): Records<string[]> => {
    const id = getRecordId(payload);
    const existing = getOwn(state, id) ?? [];
    const index = existing.indexOf(getLeaf(payload));
    return index < 0 ? state : {...state, [String(id)]: removeFromArray(existing, index)};
  };
}

export const addToArray = <T>(list: readonly T[], item: T): T[] => [...list, item];

export const removeFromArray = <T>(list: readonly T[], index: number): T[] =>
  list.filter((_, i) => i !== index);

type StateKey = keyof RootState;
type RecordOf<K extends StateKey> = RootState[K] extends Records<infer T> ? T : never;
type RecordSelector<P, T> = (state: RootState, props: P) => T | undefined;

export function makeRecordsSelector<K extends StateKey>(stateKey: K) {
  return (state: RootState): RootState[K] => state[stateKey];
}

/** Creates a selector for the ids of a slice. It returns the same array until the slice changes. */
export function makeRecordsKeysSelector(stateKey: StateKey) {
  let slice: unknown;
  let keys: string[] = [];
  return (state: RootState): string[] => {
    if (state[stateKey] !== slice) keys = Object.keys(state[stateKey] ?? {});
    slice = state[stateKey];
    return keys;
  };
}

export function makeRecordSelectorWithRecordKeyFunction<K extends StateKey, P>(
  stateKey: K,
  getRecordId: (props: P) => Id,
): RecordSelector<P, RecordOf<K>> {
  return (state, props) => getOwn(state[stateKey] as Records<RecordOf<K>>, getRecordId(props));
}

/**
 * Creates a selector for one record. `recordKey` is the name of the prop that contains the record's
 * id.
 */
export function makeRecordSelector<K extends StateKey, N extends string>(
  stateKey: K,
  recordKey: N,
) {
  return makeRecordSelectorWithRecordKeyFunction(
    stateKey,
    (props: {[_ in N]?: Id}) => props[recordKey],
  );
}

/** Creates selectors for record fields, such as `makeRecordPropSelector(selectTeam)('name')`. */
export function makeRecordPropSelector<P, T>(selectRecord: RecordSelector<P, T>) {
  return <F extends keyof NonNullable<T>>(field: F): RecordSelector<P, NonNullable<T>[F]> =>
    (state, props) =>
      selectRecord(state, props)?.[field];
}

/**
 * Creates selectors for values that are computed from a record. Without the record, the selectors
 * return undefined.
 */
export function makeDerivedRecordSelector<P, T>(selectRecord: RecordSelector<P, T>) {
  return <R>(read: (record: T, state: RootState) => R): RecordSelector<P, R> =>
    (state, props) => {
      const record = selectRecord(state, props);
      return record ? read(record, state) : undefined;
    };
}

export function makeRecordExistsSelector<P>(selectRecord: RecordSelector<P, unknown>) {
  return (state: RootState, props: P): boolean => Boolean(selectRecord(state, props));
}

/** Creates selectors for the fields of a slice that contains a single record. */
export function makeRecordsPropSelector<K extends StateKey>(stateKey: K) {
  return <F extends keyof NonNullable<RootState[K]>>(field: F) =>
    (state: RootState) =>
      state[stateKey]?.[field] as NonNullable<RootState[K]>[F];
}

type EntityOf<K extends StateKey> = RootState[K] extends {entities: Records<infer E>} ? E : never;

/** Like `makeRecordSelector`, but for slices that store their records in the field `entities`. */
export function makeEntitySelector<K extends StateKey, N extends string>(
  domain: K,
  recordKey: N,
): RecordSelector<{[_ in N]?: Id}, EntityOf<K>> {
  return (state, props) =>
    getOwn((state[domain] as {entities?: Records<EntityOf<K>>})?.entities, props[recordKey]);
}
