/*
 * Defines two kinds of actions for each of three realtime events about friend requests. The socket
 * actions name the event and its channel, and the hooks are built from them. The data actions
 * carry an event's payload to the reducers, and take their type from the matching socket action,
 * so the two can't drift apart.
 */
import {createAction} from '@reduxjs/toolkit';
import * as channel from '#/auth/realtime/privateUserChannel';
import {type ChannelEvent, createSocketAction} from '#/auth/realtime/socketActions';
import type {
  FriendRequestAcceptedEvent,
  FriendRequestReceivedEvent,
  FriendRequestsUpdateEvent,
} from './types';

const createFriendRequestEvent = (
  event: string,
  getChannel: (user: {userId: string}) => ChannelEvent,
) => createSocketAction('friendRequests', event, getChannel);

export const friendRequestReceived = createFriendRequestEvent(
  'friendRequestReceived',
  channel.getFriendRequestReceived,
);
export const friendRequestsUpdate = createFriendRequestEvent(
  'friendRequestsUpdate',
  channel.getFriendRequestsUpdate,
);
export const friendshipRequestAccepted = createFriendRequestEvent(
  'friendshipRequestAccepted',
  channel.getFriendshipRequestAccepted,
);

/** Creates the action that is dispatched for a realtime event on the user's private channel. */
const createDataAction = <M>({dataActionType}: {dataActionType: string}) =>
  createAction(dataActionType, (payload: M, userId: string) => ({payload, meta: {userId}}));

/**
 * Call it with the payload and the user's ID, which ends up in `meta`. Reducers get the event with
 * its snake_case keys, such as `requesting_user`.
 */
export const friendRequestReceivedAction =
  createDataAction<FriendRequestReceivedEvent>(friendRequestReceived);
export const friendRequestsUpdateAction =
  createDataAction<FriendRequestsUpdateEvent>(friendRequestsUpdate);
export const friendshipRequestAcceptedAction =
  createDataAction<FriendRequestAcceptedEvent>(friendshipRequestAccepted);
