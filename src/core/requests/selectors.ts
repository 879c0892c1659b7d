import {getOwn} from '#/core/records';
import {isDomain, isSingletonDomain} from './createDomain';
import type {
  DomainState,
  EntitiesState,
  RequestRecord,
  RequestThunk,
  SingletonState,
} from './types';

/** Returns the data of a request from its domain's slice, or undefined if nothing was loaded. */
export type DataSelector<D> = (slice: DomainState, record?: RequestRecord) => D | undefined;

type Slices = Record<string, unknown>;

export function selectAnyDomainByName(state: unknown, domain: string): DomainState | undefined {
  return ((state as Slices)[domain] as DomainState) || undefined;
}

export function selectDomainByName(state: unknown, domain: string): EntitiesState | undefined {
  const slice = selectAnyDomainByName(state, domain);
  return isDomain(slice) ? slice : undefined;
}

export function selectSingletonDomainByName(
  state: unknown,
  domain: string,
): SingletonState | undefined {
  const slice = selectAnyDomainByName(state, domain);
  return isSingletonDomain(slice) ? slice : undefined;
}

/** Creates a selector for the record of the request with the given arguments. */
export function createSelectRequestByArgs<A, R>(thunk: RequestThunk<A, R>) {
  return (state: unknown, args: A): RequestRecord | undefined => {
    const {requestId} = thunk.getRequestIdAndPagination(args);
    return selectAnyDomainByName(state, thunk.domain)?.requests?.[requestId];
  };
}

const getEntities = (slice: DomainState): Record<string, unknown> =>
  isDomain(slice) ? slice.entities : {};

const compact = <E>(entities: (E | undefined)[]): E[] => entities.filter(Boolean) as E[];

/** For requests that store no data. Returns the request's record instead. */
export const selectRequestRecord: DataSelector<RequestRecord> = (_, record) => record;

/** Creates a selector for the entity that a request has returned. */
export function createSelectEntityByRequest<E>(): DataSelector<E> {
  return (slice, record) =>
    typeof record?.result === 'string'
      ? (getOwn(getEntities(slice), record.result) as E)
      : undefined;
}

/** Creates a selector for the list of entities that a request has returned. */
export function createSelectEntityListByRequest<E>(): DataSelector<E[]> {
  return (slice, record) =>
    Array.isArray(record?.result)
      ? compact(record.result.map(id => getOwn(getEntities(slice), id) as E | undefined))
      : undefined;
}

/**
 * Creates a selector for requests whose result is a map of ids. It returns the map with entities
 * instead of ids.
 */
export function createSelectEntitiesMapByRequest<E>(): DataSelector<Record<string, E[]>> {
  return (slice, record) => {
    const result = record?.result;
    if (typeof result !== 'object' || result === null || Array.isArray(result)) return undefined;
    const lists = Object.entries(result).map(([key, ids]) => [
      key,
      compact([ids].flat().map(id => getOwn(getEntities(slice), id) as E | undefined)),
    ]);
    return Object.fromEntries(lists.filter(([, list]) => list?.length));
  };
}

function requireSingleton(slice: DomainState): SingletonState {
  if (!isSingletonDomain(slice)) {
    throw new Error('Domain type mismatch. Expected singleton domain');
  }
  return slice;
}

/** Creates a selector for the only entity of a singleton domain. */
export function createSelectSingletonEntity<E>(): DataSelector<E> {
  return slice => (requireSingleton(slice).entity as E) || undefined;
}

/**
 * Creates a selector for one field of a domain's single entity. The request's `result` contains the
 * name of that field, such as "badges".
 */
export function createSelectSingletonEntityDataByRequest<E>(): DataSelector<E> {
  return (slice, record) => {
    const entity = requireSingleton(slice).entity as Slices | undefined;
    return entity && typeof record?.result === 'string' ? (entity[record.result] as E) : undefined;
  };
}

/** Like `createSelectSingletonEntityDataByRequest`, but returns the field's values as a list. */
export function createSelectSingletonEntitiesDataByRequest<E>(): DataSelector<E[]> {
  const selectField = createSelectSingletonEntityDataByRequest<Record<string, E>>();
  return (slice, record) => {
    const field = selectField(slice, record);
    return field ? Object.values(field) : undefined;
  };
}
