import {useAppSelector} from '#/core/store/hooks';
import {selectFirstActiveQueueByEntity} from '#/matchmaking/data/queues/selectors';
import {EntityType} from '#/matchmaking/data/queues/types';

export const getHubQueuesArgs = (hubId: string) => ({entityType: EntityType.Hub, entityId: hubId});

/** Returns the hub's first queue that is open and not paused, if there is one. */
export const useActiveQueue = (hubId: string) =>
  useAppSelector(state => selectFirstActiveQueueByEntity(state, getHubQueuesArgs(hubId)));
