import {useAppSelector} from '#/core/store/hooks';
import {selectFirstActiveQueueByEntity} from '#/matchmaking/data/queues/selectors';
import {EntityType} from '#/matchmaking/data/queues/types';

export const getHubQueuesArgs = (hubId: string) => ({entityType: EntityType.Hub, entityId: hubId});

/** The hub's first queue that takes players, if its queues are held. */
export const useActiveQueue = (hubId: string) =>
  useAppSelector(state => selectFirstActiveQueueByEntity(state, getHubQueuesArgs(hubId)));
