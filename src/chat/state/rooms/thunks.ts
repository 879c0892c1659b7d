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
import {metaTracker, subscribeTracker, updateSubscriptionTracker} from './trackers';
import type {BulkSubscription, Room, SubscriptionLevel} from './types';

/** Brings a room to a level: by a join, or by an update, which always ends at ALL. */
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
      dispatch(subscribeTracker.requestMethod({channelId, channelType, topics: TOPICS[level]}));
      // What was said since a page was asked for from outside the room never came live.
      dispatch(clearHistory({channelId}));
    } else if (!updateSubscriptionTracker.selectRequest(state, {channelId})) {
      const groupChatJid = jidConstructor({channelId, channelType});
      dispatch(updateSubscriptionTracker.requestMethod({channelId, groupChatJid}));
    }
  };

/**
 * Starts the opening of a room, unless it is open or on its way. A member joins as soon as the
 * metadata is there; for anybody else the worker that waits for an invitation takes over.
 */
export const openRoom =
  ({channelId, channelType}: Room): ChatThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const phase = select.selectRoomPhase(getState(), {channelId});
    if (phase !== 'closed' && phase !== 'failed' && phase !== 'notMember') return;

    const resultAction = await dispatch(metaTracker.requestMethod({channelId}));
    if (metaTracker.actions.failure.match(resultAction)) {
      const {status, errorCode} = resultAction.payload;
      const extra: [string, unknown][] = [['answer', {channelId, status, errorCode}]];
      // Without a status there was no answer: that is the network's fault. A view asks ever again.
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

/** Who believes to be in a room, and isn't, hears nothing there. */
export const reportLostRoom =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    const isJoined = select.selectSubscriptionLevel(getState(), {channelId}) !== 'NONE';
    if (isJoined) dispatch(roomLost({channelId}));
  };

/** Drops every record of a room that the user is no longer in. */
export const removeRoom =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    const state = getState();
    const userIds = select.selectChannelMemberIds(state, {channelId}) ?? [];
    dispatch(
      removeMeta({
        channelId,
        members: userIds.map(userId => makeMemberRecordId({channelId, userId})),
        roles: Object.entries(select.selectRoles(state))
          .filter(([roleId, role]) => roleId === makeChannelScopedId(channelId, role.id))
          .map(([roleId]) => roleId),
        products: select.selectChannelProductIds(state, {channelId}),
        channelGroups: select.selectMetaChannelGroups(state, {channelId}) ?? [],
      }),
    );
  };

export const subscribeToGroupChatsRequest =
  (subscription: BulkSubscription): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    const currentUserId = selectCurrentUserId(getState());
    if (!currentUserId) return;
    dispatch(subscribeToGroupChats(subscription));
    chatConnection.subscribeToGroupChannels({...subscription, currentUserId});
  };

/** Joins all of the user's rooms in the background, where the connection is set up to. */
export const loadAndSubscribeToChannels =
  (): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    if (chatConnection.disableSubscribeToHubs) return;
    const channels = Object.values(selectGroupChatChannels(getState())).map(
      ({channelId, channelType}) => ({channelId, channelType}),
    );
    dispatch(subscribeToGroupChatsRequest({channels, topic: TOPICS.SOME}));
  };
