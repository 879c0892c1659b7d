import {makeEmptyObject, omitRecords, type Records} from '#/core/store/recordStoreHelpers';
import {RECONNECTED} from './connectionState';
import {removeMeta} from './rooms/actions';
import type {RemovedRoom} from './rooms/types';

export type WithPayload<P> = {payload: P};

/** Clears a slice after a reconnect, because events that update it might have been missed. */
export const clearOnReconnect = {[RECONNECTED]: makeEmptyObject<never>};

/**
 * Creates a handler that removes a room's records after the user has left the room. By default, the
 * handler removes the record whose key is the channel id.
 */
export const removeWithRoom = (getRecordIds = ({channelId}: RemovedRoom) => [channelId]) => ({
  [removeMeta.type]: <T>(state: Records<T>, {payload}: WithPayload<RemovedRoom>) =>
    omitRecords(state, getRecordIds(payload)),
});
