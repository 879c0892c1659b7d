/*
 * Tracks three kinds of requests per room: loading the metadata, joining, and raising the
 * subscription level. The join method only queues a presence and returns nothing, so the handlers
 * below settle joins through other actions, such as a bulk success or an error that names the
 * room. A reconnect resets the join and update trackers, because their responses travel over the
 * chat connection.
 */
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {jidConstructor} from '../addressing/jids';
import {RECONNECTED} from '../connectionState';
import {type ChatError, errorAction, getRefusingRoomId, isRoomNotFound} from '../errors';
import type {WithChannelId} from '../ids';
import {makeIqTracker} from '../requests/makeIqTracker';
import {makeRequester, type TrackerState} from '../requests/makeRequester';
import {
  receiveInvite,
  rejoinRoom,
  subscribeToGroupChats,
  subscribeToGroupChatsSuccess,
} from './actions';
import {getMeta} from './api';
import {makeUpdateSubscriptionStanza, sendPresence} from './stanzas';
import type {BulkSubscription, Join, ParsedMeta, RoomPresence, SubscriptionLevel} from './types';

/**
 * `openRoom` awaits this request and joins only if the loaded members include the current user.
 */
export const metaTracker = makeRequester<WithChannelId, 'channelId', ParsedMeta>({
  actionId: 'FETCH_META',
  recordKey: 'channelId',
  stateKey: 'metaRequests',
  method: ({channelId}) => getMeta(channelId),
});

/** Clears the requests after a reconnect. Lost responses would otherwise block new requests. */
function clearRequests(state: TrackerState<unknown>): void {
  state.requests = {};
  state.hasRequested = {};
  state.hasFailed = {};
}

/** Joins a room by sending a presence. The room responds with a presence or an error. */
export const joinTracker = makeRequester<Join, 'channelId', Omit<RoomPresence, 'request'>>({
  actionId: 'SUBSCRIBE',
  recordKey: 'channelId',
  stateKey: 'subscribeRequests',
  method: ({topics, ...room}, {getState, chatConnection}) => {
    // The user id is the resource of the room's address, which is how a multi-user chat identifies
    // an occupant.
    const to = jidConstructor({...room, resource: selectCurrentUserId(getState())});
    sendPresence(chatConnection, {from: chatConnection.jid, to, ...topics});
  },
  customHandlers: {
    // A request that joins several rooms counts as a pending request for each of them.
    [subscribeToGroupChats.type]: (state, {channels, topic}: BulkSubscription) => {
      for (const {channelId, channelType} of channels) {
        // Has the same shape as a single join, with the channel id as `recordId`, so both kinds
        // can be handled alike.
        state.requests[channelId] = {channelId, channelType, topics: topic, recordId: channelId};
      }
    },
    [subscribeToGroupChatsSuccess.type]: (state, rooms: WithChannelId[]) => {
      for (const {channelId} of rooms) {
        // Check this before the deletion below. A room without a pending request, for example
        // after a reconnect has cleared it, isn't marked as requested by a late success.
        if (state.requests[channelId]) state.hasRequested[channelId] = true;
        delete state.requests[channelId];
      }
    },
    [errorAction.type]: (state, error: ChatError) => {
      const channelId = getRefusingRoomId(error);
      if (!channelId) return;
      // Only a pending join can fail, but `errors` is updated even without one. A refusal for
      // another reason removes an earlier 'item-not-found'.
      if (state.requests[channelId]) state.hasFailed[channelId] = true;
      delete state.requests[channelId];
      if (isRoomNotFound(error)) state.errors[channelId] = 'item-not-found';
      else delete state.errors[channelId];
    },
    // Forgetting the failure leaves a pending request and `errors` untouched. `void` discards the
    // boolean that `delete` returns.
    [rejoinRoom.type]: (state, {channelId}: WithChannelId) =>
      void delete state.hasFailed[channelId],
    [receiveInvite.type]: (state, channelId: string) => void delete state.hasFailed[channelId],
    [RECONNECTED]: clearRequests,
  },
});

/** Raises the subscription level of a joined room from SOME to ALL. */
export const updateSubscriptionTracker = makeIqTracker<
  WithChannelId & {groupChatJid: string},
  'channelId',
  {entities: {subscriptions: Record<string, SubscriptionLevel>}}
>({
  actionId: 'UPDATE_SUBSCRIPTION',
  recordKey: 'channelId',
  stateKey: 'updateSubscriptionRequests',
  makeStanza: makeUpdateSubscriptionStanza,
  customHandlers: {
    [RECONNECTED]: clearRequests,
  },
});
