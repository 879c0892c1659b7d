import {selectCurrentUserId} from '#/auth/currentUser/account';
import {addIds} from '#/core/lists';
import {getSessionNumber} from '#/core/store/session';
import {getJidNodeChannelType} from '../addressing/channelIds';
import {isRoomType} from '../addressing/channelTypes';
import {jidConstructor, selectNode} from '../addressing/jids';
import {getCounters} from '../counters/thunks';
import {selectRoomPhase, selectSubscriptionLevel} from '../rooms/selectors';
import {sendPresence} from '../rooms/stanzas';
import {openRoom, subscribe} from '../rooms/thunks';
import {joinTracker} from '../rooms/trackers';
import type {Room} from '../rooms/types';
import type {ChatThunk} from '../services';
import * as actions from './actions';
import * as api from './api';
import {selectChannel, selectGroupChatChannelIds, selectGroupChatChannels} from './selectors';
import type {Channel, Conversation} from './types';

/**
 * Adds a channel to the store. If the channel is a room, the user also joins it. Use `isActivation`
 * if a screen shows the room. Otherwise the user joins in the background, to receive messages.
 */
export const setupChannel =
  ({isActivation = false, ...channel}: Channel & {isActivation?: boolean}): ChatThunk =>
  (dispatch, getState) => {
    const {channelId, channelType, secondaryId, team} = channel;
    if (!selectChannel(getState(), {channelId})) {
      dispatch(actions.newChannelAddedAction({channelId, channelType, secondaryId, team}));
    }
    if (!isRoomType(channelType)) return;
    if (isActivation) dispatch(openRoom({channelId, channelType}));
    else dispatch(subscribe({channelId, channelType, level: 'SOME'}));
  };

export const showChannel = ({channel}: {channel: Channel}) =>
  setupChannel({...channel, isActivation: true});

/** Removes a channel from the user's list. If the channel is a room, the user also leaves it. */
export const hideChannel =
  ({channelId, channelType}: Room): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    if (isRoomType(channelType)) {
      const to = jidConstructor({
        channelId,
        channelType,
        resource: selectCurrentUserId(getState()),
      });
      sendPresence(chatConnection, {from: chatConnection.jid, to, type: 'unavailable'});
    }
    dispatch(actions.leaveChannel({channelId}));
  };

/** Calls `setupChannel` for several channels, whose types are derived from their ids. */
export const subscribeToChannels =
  ({channelIds, isActivation}: {channelIds: string[]; isActivation?: boolean}): ChatThunk =>
  dispatch => {
    for (const channelId of channelIds) {
      dispatch(
        setupChannel({channelId, channelType: getJidNodeChannelType(channelId), isActivation}),
      );
    }
  };

/** Joins rooms in the background to receive their messages, and requests their unread counts. */
export const joinRoomsInBackground =
  (rooms: readonly Channel[]): ChatThunk =>
  (dispatch, getState) => {
    for (const room of rooms) {
      const state = getState();
      const isJoined = selectSubscriptionLevel(state, room) !== 'NONE';
      const isJoining = joinTracker.selectRequest(state, room) !== undefined;
      // `openRoom` joins the room for an open screen, but only after loading the metadata. Don't
      // wait for that, because messages that arrive before the join aren't counted.
      const phase = selectRoomPhase(state, room);
      const isUnopened = phase === 'closed' || phase === 'loading';
      if (!isJoined && !isJoining && isUnopened) dispatch(setupChannel(room));
    }
    const roomIds = rooms.map(({channelId}) => channelId);
    dispatch(getCounters({channelIds: roomIds, isBackground: true}));
  };

/** Handles the server's list of the user's conversations, and joins all rooms in the store. */
export const receiveConversationList =
  (conversations: Conversation[]): ChatThunk =>
  (dispatch, getState) => {
    dispatch(actions.setConversationList(conversations));
    // The address of a conversation starts with its channel id.
    const listedChannelIds = conversations.map(({jid}) => selectNode(jid) || '');
    const channelIds = addIds(selectGroupChatChannelIds(getState()), listedChannelIds);
    dispatch(getCounters({channelIds, isBackground: true}));
    for (const room of Object.values(selectGroupChatChannels(getState()))) {
      dispatch(setupChannel(room));
    }
  };

/** Adds the rooms of the user's hubs to the store. Never rejects, even if the request fails. */
export const getHubMemberships =
  ({limit}: {limit?: number} = {}): ChatThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const session = getSessionNumber();
    dispatch(actions.fetchHubMembershipsRequest());
    const resultAction = await api
      .getHubMemberships(selectCurrentUserId(getState()) ?? '', limit)
      .then(actions.fetchHubMembershipsSuccess, actions.fetchHubMembershipsFailure);
    if (session === getSessionNumber()) dispatch(resultAction);
  };
