import * as channel from '#/auth/realtime/privateUserChannel';
import {type ChannelEvent, createSocketAction} from '#/auth/realtime/socketActions';

const createSessionEvent = (event: string, getChannel: (user: {userId?: string}) => ChannelEvent) =>
  createSocketAction('session', event, getChannel);

export const userFriendshipChanged = createSessionEvent(
  'userFriendshipChanged',
  channel.getUserFriendshipChanged,
);
export const userStatusChanged = createSessionEvent(
  'userStatusChanged',
  channel.getUserStatusChanged,
);
export const userBalanceUpdated = createSessionEvent(
  'userBalanceUpdated',
  channel.getUserBalanceUpdated,
);
export const userPayoutReceived = createSessionEvent(
  'userPayoutReceived',
  channel.getUserPayoutReceived,
);
export const userSubscriptionsGifted = createSessionEvent(
  'userSubscriptionsGifted',
  channel.getUserSubscriptionsGifted,
);
/**
 * `membershipsUpdated` subscribes to the same realtime event. Each event is dispatched only once,
 * with the action type of the first subscriber. So reducers must handle the types of both actions.
 */
export const userSubscriptionsUpdate = createSessionEvent(
  'userSubscriptionsUpdate',
  channel.getUserSubscriptionsUpdate,
);
