/*
 * Defines the socket actions for queue changes, each tying an action name to a channel and an
 * event. Hub and queue events build their channel from an entityId, while the user events leave
 * that to helpers of the private user channel. The hooks in hooks.ts wrap these actions.
 */
import {getUserQueueSubscribed, getUserQueueUnsubscribed} from '#/auth/realtime/privateUserChannel';
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

const makeHubChannelId = makeChannelIdMaker('hub');
const makeQueueChannelId = makeChannelIdMaker('queue');

const createQueueEvent = (
  name: string,
  makeChannelId: (id?: string) => string,
  eventName: string,
) =>
  createSocketAction('queues_next', name, ({entityId}: {entityId: string}) => ({
    channel: makeChannelId(entityId),
    event: eventName,
  }));

/**
 * The entityId is a hub's id here, but a queue's id for the update, count and delete events.
 */
export const queueCreated = createQueueEvent(
  'queueCreated',
  makeHubChannelId,
  SocketEvents.HUB_QUEUE_CREATED,
);
export const queueUpdated = createQueueEvent(
  'queueUpdated',
  makeQueueChannelId,
  SocketEvents.QUEUE_UPDATED,
);
export const queueCountUpdated = createQueueEvent(
  'queueCountUpdated',
  makeQueueChannelId,
  SocketEvents.QUEUE_COUNT_UPDATED,
);
export const queueDeleted = createQueueEvent(
  'queueDeleted',
  makeQueueChannelId,
  SocketEvents.QUEUE_DELETED,
);
/**
 * Takes no entityId, because the channel is the same for everyone.
 */
export const queueClosed = createSocketAction('queues_next', 'queueClosed', () => ({
  channel: 'public',
  event: SocketEvents.PUBLIC_QUEUES_CLOSED,
}));

export const userQueueSubscribed = createSocketAction(
  'userQueues',
  'queueSubscribed',
  getUserQueueSubscribed,
);
export const userQueueUnsubscribed = createSocketAction(
  'userQueues',
  'queueUnsubscribed',
  getUserQueueUnsubscribed,
);
