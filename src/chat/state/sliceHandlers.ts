import {makeEmptyObject, omitRecords, type Records} from '#/core/store/recordStoreHelpers';
import {RECONNECTED} from './connectionState';
import {removeMeta} from './rooms/actions';
import type {RemovedRoom} from './rooms/types';

export type WithPayload<P> = {payload: P};

/** For what pushes keep current: after a gap it can't be trusted. */
export const clearOnReconnect = {[RECONNECTED]: makeEmptyObject<never>};

/** For a slice that forgets a room which the user has left; by channel id unless told otherwise. */
export const removeWithRoom = (getRecordIds = ({channelId}: RemovedRoom) => [channelId]) => ({
  [removeMeta.type]: <T>(state: Records<T>, {payload}: WithPayload<RemovedRoom>) =>
    omitRecords(state, getRecordIds(payload)),
});
