import {createAction} from '@reduxjs/toolkit';
import * as channel from '#/auth/realtime/privateUserChannel';
import {type ChannelEvent, createSocketAction} from '#/auth/realtime/socketActions';
import type {RequestAccepted, RequestReceived, RequestsUpdate} from './types';

const follow = (event: string, getChannel: (user: {userId: string}) => ChannelEvent) =>
  createSocketAction('friendRequests', event, getChannel);

export const friendRequestReceived = follow(
  'friendRequestReceived',
  channel.getFriendRequestReceived,
);
export const friendRequestsUpdate = follow('friendRequestsUpdate', channel.getFriendRequestsUpdate);
export const friendshipRequestAccepted = follow(
  'friendshipRequestAccepted',
  channel.getFriendshipRequestAccepted,
);

/** The action that a message on the channel of `userId` becomes. */
const dataOf = <M>({dataActionType}: {dataActionType: string}) =>
  createAction(dataActionType, (payload: M, userId: string) => ({payload, meta: {userId}}));

export const friendRequestReceivedAction = dataOf<RequestReceived>(friendRequestReceived);
export const friendRequestsUpdateAction = dataOf<RequestsUpdate>(friendRequestsUpdate);
export const friendshipRequestAcceptedAction = dataOf<RequestAccepted>(friendshipRequestAccepted);
