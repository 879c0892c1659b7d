/*
 * Subscribes to the events of a hub's queues and shows nothing itself. The outer component listens
 * for new queues and renders one child for each queue in the store, so subscriptions come and go
 * with the queues.
 */
import {useAppSelector} from '#/core/store/hooks';
import {
  useHubQueueCreated,
  useQueueCountUpdated,
  useQueueDeleted,
  useQueueUpdated,
} from '#/matchmaking/data/queues/hooks';
import {selectQueuesByEntity} from '#/matchmaking/data/queues/selectors';
import {getHubQueuesArgs} from '../useActiveQueue';

/**
 * Each queue needs its own component, because hooks can't be called in a loop over a changing
 * list.
 */
function LiveQueue({entityId}: {entityId: string}) {
  useQueueCountUpdated({entityId});
  useQueueUpdated({entityId});
  useQueueDeleted({entityId});
  return null;
}

/** Keeps a hub's queues current. The closed ones too: each tells of its reopening itself. */
export function LiveQueues({hubId}: {hubId: string}) {
  useHubQueueCreated({entityId: hubId});
  const queues = useAppSelector(state => selectQueuesByEntity(state, getHubQueuesArgs(hubId)));
  return queues?.map(({id}) => <LiveQueue key={id} entityId={id} />);
}
