import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import type {DataSelector} from '#/core/requests/selectors';
import type {DomainState, SingletonState} from '#/core/requests/types';
import type {Presences, UserPresence} from './types';

const getPresences = (slice: DomainState) => (slice as SingletonState<Presences>).entity;

export const selectGamePresence = (state: RootState, {id}: {id?: string}) =>
  getOwn(state.userPresence.entity.count, id);

export const selectPresenceCounts = (slice: DomainState) => getPresences(slice).count;

/** Returns the request's users, unless a later response has replaced them in the store. */
export const selectPresenceByRequest: DataSelector<UserPresence[]> = (slice, record) =>
  Array.isArray(record?.result)
    ? record.result.flatMap(id => getOwn(getPresences(slice).presence, id) ?? [])
    : undefined;
