/*
 * Defines the Redux actions that add, open, leave and block channels, replace the conversation
 * list and report the progress of fetching hub memberships.
 */
import {createAction} from '@reduxjs/toolkit';
import {guidToJidNode} from '../addressing/channelIds';
import {ChannelTypes} from '../addressing/channelTypes';
import type {WithChannelId} from '../ids';
import type {Channel, Conversation, HubMemberships} from './types';

/**
 * Copies the id out of the channel, so that it is at `payload.channelId` as in the other channel
 * actions.
 */
export const newChannelAddedAction = createAction('NEW_CHANNEL_ADDED', (channel: Channel) => ({
  payload: {channelId: channel.channelId, channel},
}));

/**
 * Derives the channel id from the lobby's id: "l" becomes "lobby-l-general".
 */
export const addLobbyV4Channel = createAction('ADD_LOBBY_V4_CHANNEL', (lobby: {id: string}) => {
  const channelType = ChannelTypes.LOBBY;
  return {payload: {channelId: guidToJidNode({guid: lobby.id, channelType}), channelType}};
});

/**
 * Null means that no channel is open.
 */
export const setActiveChannel = createAction('SET_ACTIVE_CHANNEL', (channelId: string | null) => ({
  payload: {channelId},
}));
export const leaveChannel = createAction<WithChannelId>('LEAVE_CHANNEL');
/**
 * A user's id is also the id of the one-to-one chat with that user.
 */
export const entityBlockedAction = createAction<{entityId: string}>('entityBlocked');
export const entityUnblockedAction = createAction<{entityId: string}>('entityUnblocked');
export const setConversationList = createAction<Conversation[]>('SET_CONVERSATION_LIST');

export const fetchHubMembershipsRequest = createAction('FETCH_HUB_MEMBERSHIPS_REQUEST');
export const fetchHubMembershipsSuccess = createAction<HubMemberships>(
  'FETCH_HUB_MEMBERSHIPS_SUCCESS',
);
export const fetchHubMembershipsFailure = createAction<unknown>('FETCH_HUB_MEMBERSHIPS_FAILURE');
