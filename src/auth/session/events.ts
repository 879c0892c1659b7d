import * as channel from '#/auth/realtime/privateUserChannel';
import {type ChannelEvent, createSocketAction} from '#/auth/realtime/socketActions';

const follow = (event: string, getChannel: (user: {userId?: string}) => ChannelEvent) =>
  createSocketAction('session', event, getChannel);

export const userFriendshipChanged = follow(
  'userFriendshipChanged',
  channel.getUserFriendshipChanged,
);
export const userStatusChanged = follow('userStatusChanged', channel.getUserStatusChanged);
export const userBalanceUpdated = follow('userBalanceUpdated', channel.getUserBalanceUpdated);
export const userPayoutReceived = follow('userPayoutReceived', channel.getUserPayoutReceived);
export const userSubscriptionsGifted = follow(
  'userSubscriptionsGifted',
  channel.getUserSubscriptionsGifted,
);
/** Memberships follow the same event: the message gets the type of whoever came first. */
export const userSubscriptionsUpdate = follow(
  'userSubscriptionsUpdate',
  channel.getUserSubscriptionsUpdate,
);
