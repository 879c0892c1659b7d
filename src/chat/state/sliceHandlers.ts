import {makeEmptyObject, omitRecords, type Records} from '#/core/store/recordStoreHelpers';
import {RECONNECTED} from './connectionState';
import {removeMeta} from './rooms/actions';
import type {RemovedRoom} from './rooms/types';

export type WithPayload<P> = {payload: P};

/** Clears a slice after a reconnect, because events that update it may have been missed. */
export const clearOnReconnect = {[RECONNECTED]: makeEmptyObject<never>};

/**
 * Creates a handler that removes the records of a room that the user has left. By default, that is
 * the record with the channel id as its key.
 */
export const removeWithRoom = (getRecordIds = ({channelId}: RemovedRoom) => [channelId]) => ({
  [removeMeta.type]: <T>(state: Records<T>, {payload}: WithPayload<RemovedRoom>) =>
    omitRecords(state, getRecordIds(payload)),
});
