import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import type {DataSelector} from '#/core/requests/selectors';
import type {DomainState, SingletonState} from '#/core/requests/types';
import type {Presences, UserPresence} from './types';

const getPresences = (slice: DomainState) => (slice as SingletonState<Presences>).entity;

export const selectGamePresence = (state: RootState, {id}: {id?: string}) =>
  getOwn(state.userPresence.entity.count, id);

export const selectPresenceCounts = (slice: DomainState) => getPresences(slice).count;

/**
 * Returns the users from the response to this request. The store keeps only the latest response, so
 * users who are missing from a later response are omitted.
 */
export const selectPresenceByRequest: DataSelector<UserPresence[]> = (slice, record) =>
  Array.isArray(record?.result)
    ? record.result.flatMap(id => getOwn(getPresences(slice).presence, id) ?? [])
    : undefined;
