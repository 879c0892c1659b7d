import {createAction} from '@reduxjs/toolkit';
import type {WithChannelId, WithUserId} from '../ids';
import type {
  BulkSubscription,
  Member,
  Mute,
  PresenceBatch,
  RankedPresence,
  RemovedRoom,
  SubscriptionLevel,
} from './types';

export const GroupChatPresencesActionType = {
  GroupChatPresenceConnected: 'GROUP_CHAT_PRESENCE_CONNECTED',
  GroupChatPresenceDisconnected: 'GROUP_CHAT_PRESENCE_DISCONNECTED',
  GroupChatBatchPresenceUpdate: 'GROUP_CHAT_BATCH_PRESENCE_UPDATE',
  GroupChatMemberJoined: 'GROUP_CHAT_MEMBER_JOINED',
  GroupChatMemberLeft: 'GROUP_CHAT_PRESENCE_LEFT',
} as const;
const Presences = GroupChatPresencesActionType;

export const connectedAction = createAction<RankedPresence>(Presences.GroupChatPresenceConnected);
export const disconnectedAction = createAction<RankedPresence>(
  Presences.GroupChatPresenceDisconnected,
);
export const joinedAction = createAction<RankedPresence>(Presences.GroupChatMemberJoined);
export const leftAction = createAction<RankedPresence>(Presences.GroupChatMemberLeft);
export const batchPresenceUpdate = createAction<PresenceBatch>(
  Presences.GroupChatBatchPresenceUpdate,
);

/**
 * The user is no longer in the room, or couldn't join it. The delay before the next attempt depends
 * on `failures`, the number of failed joins.
 */
export const roomLost = createAction<WithChannelId & {failures?: number}>('ROOM_LOST');
/** Resets the state of a room that the user will open or join again. */
export const rejoinRoom = createAction<WithChannelId>('REJOIN_ROOM');

export const removeMeta = createAction<RemovedRoom>('REMOVE_META');
export const updateMemberRolesAction = createAction<Member>('UPDATE_MEMBER_ROLES');
export const updateUserSubscriptionsAction = createAction<WithUserId & {subs: string[]}>(
  'UPDATE_USER_SUBSCRIPTIONS',
);
export const handleUserMuted = createAction<WithChannelId & WithUserId & Mute>('USER_MUTED');
export const handleUserUnmuted = createAction<WithChannelId & WithUserId>('USER_UNMUTED');

export const subscribeToGroupChats = createAction<BulkSubscription>('SUBSCRIBE_TO_GROUP_CHATS');
export const subscribeToGroupChatsSuccess = createAction<
  (WithChannelId & {topics: SubscriptionLevel})[]
>('SUBSCRIBE_TO_GROUP_CHATS_SUCCESS');
/** The user opens a room, but has already joined it. No join is necessary. */
export const alreadySubscribed = createAction<WithChannelId>('ALREADY_SUBSCRIBED');

/** The payload of these three actions is the channel id. */
export const awaitInvite = createAction<string>('AWAIT_INVITE');
export const receiveInvite = createAction<string>('RECEIVE_INVITE');
export const removeInvite = createAction<string>('REMOVE_INVITE');
