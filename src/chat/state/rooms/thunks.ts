import {selectCurrentUserId} from '#/auth/currentUser/account';
import logger from '#/core/log/logger';
import {jidConstructor} from '../addressing/jids';
import {selectGroupChatChannels} from '../channels/selectors';
import {clearHistory} from '../history/actions';
import {makeChannelScopedId, makeMemberRecordId, type WithChannelId} from '../ids';
import {getProducts} from '../products/trackers';
import type {ChatThunk} from '../services';
import {retryUntilLoaded} from '../timers';
import {alreadySubscribed, removeMeta, roomLost, subscribeToGroupChats} from './actions';
import {TOPICS} from './records';
import * as select from './selectors';
import {joinTracker, metaTracker, updateSubscriptionTracker} from './trackers';
import type {BulkSubscription, Room, SubscriptionLevel} from './types';

/**
 * Joins a room. The level determines which presences the room sends. If the user has already joined
 * at another level, this only sends an update, which always sets the level to ALL.
 */
export const subscribe =
  ({channelId, channelType, level}: Room & {level: SubscriptionLevel}): ChatThunk =>
  (dispatch, getState) => {
    const state = getState();
    const currentLevel = select.selectSubscriptionLevel(state, {channelId});
    if (currentLevel === level) {
      const phase = select.selectRoomPhase(state, {channelId});
      const isOpening = phase === 'joining' || phase === 'awaitingInvite';
      if (level === 'ALL' && isOpening) dispatch(alreadySubscribed({channelId}));
    } else if (currentLevel === 'NONE') {
      dispatch(joinTracker.requestMethod({channelId, channelType, topics: TOPICS[level]}));
      // The history might have been loaded before the join. Messages sent between these two moments
      // never arrive as events, so the history must be loaded again.
      dispatch(clearHistory({channelId}));
    } else if (!updateSubscriptionTracker.selectRequest(state, {channelId})) {
      const groupChatJid = jidConstructor({channelId, channelType});
      dispatch(updateSubscriptionTracker.requestMethod({channelId, groupChatJid}));
    }
  };

/**
 * Opens a room, unless it is open or being opened. Members join as soon as the metadata is loaded.
 * For all other users, the worker `watchGroupChatInvites` waits for an invitation.
 */
export const openRoom =
  ({channelId, channelType}: Room): ChatThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const phase = select.selectRoomPhase(getState(), {channelId});
    if (phase !== 'closed' && phase !== 'failed' && phase !== 'notMember') return;

    const resultAction = await dispatch(metaTracker.requestMethod({channelId}));
    if (metaTracker.actions.failure.match(resultAction)) {
      const {status, errorCode} = resultAction.payload;
      const extra: [string, unknown][] = [['response', {channelId, status, errorCode}]];
      // Don't log network errors, which have no status. Don't log repeated failures either, because
      // views retry until the room is open.
      if (status && phase !== 'failed') logger.error('A room failed to load', {extra});
    }
    const userId = selectCurrentUserId(getState());
    if (!userId || !metaTracker.actions.success.match(resultAction)) return;
    const {members, groupChatInfos} = resultAction.payload.entities;
    if (!members[makeMemberRecordId({channelId, userId})]) return;

    dispatch(subscribe({channelId, channelType, level: 'ALL'}));
    const entityId = groupChatInfos[channelId]?.organizerId;
    if (entityId) dispatch(retryUntilLoaded(`products ${entityId}`, getProducts(entityId)));
  };

/**
 * Reports that the user is no longer in a room that the store lists as joined. The room must be
 * joined again, because it sends messages only to users who are in it.
 */
export const reportLostRoom =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    const isJoined = select.selectSubscriptionLevel(getState(), {channelId}) !== 'NONE';
    if (isJoined) dispatch(roomLost({channelId}));
  };

/** Removes all records of a room that the user has left. */
export const removeRoom =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    const state = getState();
    const userIds = select.selectChannelMemberIds(state, {channelId}) ?? [];
    dispatch(
      removeMeta({
        channelId,
        members: userIds.map(userId => makeMemberRecordId({channelId, userId})),
        // The store contains the roles of all rooms. Select only those of this room.
        roles: Object.entries(select.selectRoles(state))
          .filter(([recordId, role]) => recordId === makeChannelScopedId(channelId, role.id))
          .map(([recordId]) => recordId),
        products: select.selectChannelProductIds(state, {channelId}),
        channelGroups: select.selectMetaChannelGroups(state, {channelId}) ?? [],
      }),
    );
  };

/** Joins several rooms with a single request. */
export const subscribeToGroupChatsRequest =
  (subscription: BulkSubscription): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    const currentUserId = selectCurrentUserId(getState());
    if (!currentUserId) return;
    dispatch(subscribeToGroupChats(subscription));
    chatConnection.subscribeToGroupChannels({...subscription, currentUserId});
  };

/** Joins all of the user's rooms in the background, unless the connection disables this. */
export const loadAndSubscribeToChannels =
  (): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    if (chatConnection.disableSubscribeToHubs) return;
    const channels = Object.values(selectGroupChatChannels(getState())).map(
      ({channelId, channelType}) => ({channelId, channelType}),
    );
    dispatch(subscribeToGroupChatsRequest({channels, topic: TOPICS.SOME}));
  };
