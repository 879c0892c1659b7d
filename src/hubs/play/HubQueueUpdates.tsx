import {useAppSelector} from '#/core/store/hooks';
import {
  useHubQueueCreated,
  useQueueCountUpdated,
  useQueueDeleted,
  useQueueUpdated,
} from '#/matchmaking/data/queues/hooks';
import {selectQueuesByEntity} from '#/matchmaking/data/queues/selectors';
import {getHubQueuesArgs} from '../useActiveQueue';

function QueueUpdates({entityId}: {entityId: string}) {
  useQueueCountUpdated({entityId});
  useQueueUpdated({entityId});
  useQueueDeleted({entityId});
  return null;
}

/**
 * Subscribes to the events of all queues of a hub. Closed queues are included, because an event
 * reports when a queue opens again.
 */
export function HubQueueUpdates({hubId}: {hubId: string}) {
  useHubQueueCreated({entityId: hubId});
  const queues = useAppSelector(state => selectQueuesByEntity(state, getHubQueuesArgs(hubId)));
  return queues?.map(({id}) => <QueueUpdates key={id} entityId={id} />);
}
