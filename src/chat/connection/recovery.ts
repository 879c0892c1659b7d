import type {RootState} from '#/app/rootReducer';
import {isRoomType} from '#/chat/state/addressing/channelTypes';
import {
  selectActiveChannel,
  selectChannel,
  selectGroupChatChannels,
} from '#/chat/state/channels/selectors';
import type {Channel} from '#/chat/state/channels/types';
import {connected, reconnected} from '#/chat/state/connectionState';
import {getMessagesForCurrentChannel} from '#/chat/state/history/thunks';
import {selectLocalMessages} from '#/chat/state/messages/selectors';
import {selectRoomPhase} from '#/chat/state/rooms/selectors';
import {loadAndSubscribeToChannels, openRoom, subscribe} from '#/chat/state/rooms/thunks';
import type {SubscriptionLevel} from '#/chat/state/rooms/types';
import type {ChatThunk} from '#/chat/state/services';
import {joinNextSidebarRooms} from './sidebarRooms';
import {refetchTeams} from './teamLists';

/**
 * Returns how to join a room after a reconnect: not at all (`NONE`), only for its messages
 * (`SOME`), or also for the presences of its members (`ALL`). Only the room on screen needs
 * presences, because it shows who is online.
 *
 * Most rooms aren't joined here. `joinNextSidebarRooms` joins the rooms of the chat list. Open chats
 * and chat drawers join their own rooms (`useChannel`, `useUnreadCounts`), even if another screen
 * covers them. All other rooms belong to closed pages, such as past matches. After many matches,
 * joining these rooms again would freeze the app for seconds.
 */
function getRejoinLevel(state: RootState, {channelId}: Channel): SubscriptionLevel {
  const room = {channelId};
  if (selectRoomPhase(state, room) === 'notMember') return 'NONE';
  if (channelId === selectActiveChannel(state)) return 'ALL';
  const hasUnsentMessages = Object.keys(selectLocalMessages(state, room) ?? {}).length > 0;
  return hasUnsentMessages ? 'SOME' : 'NONE';
}

const openActiveRoom = (): ChatThunk => (dispatch, getState) => {
  const activeRoom = selectChannel(getState(), {channelId: selectActiveChannel(getState()) ?? ''});
  if (activeRoom && isRoomType(activeRoom.channelType)) dispatch(openRoom(activeRoom));
};

/** If the player's teams are older when the chat connects, an invitation might have been missed. */
const MAX_TEAMS_AGE_MS = 5000;

/**
 * Opens the room on screen again, because the first attempt might have timed out before the
 * connection was established.
 */
export const startAfterFirstConnect = (): ChatThunk => dispatch => {
  dispatch(connected());
  dispatch(openActiveRoom());
  dispatch(refetchTeams({staleTime: MAX_TEAMS_AGE_MS, isBackground: true}));
};

/**
 * Joins rooms and loads messages after a reconnect. The joins must come first. Rooms reject
 * messages from players who haven't joined, and messages that arrive between a history request and
 * a later join would be missing.
 */
export const restoreAfterReconnect = (): ChatThunk => (dispatch, getState) => {
  const previousState = getState();
  dispatch(reconnected());
  for (const room of Object.values(selectGroupChatChannels(previousState))) {
    dispatch(subscribe({...room, level: getRejoinLevel(previousState, room)}));
  }
  dispatch(joinNextSidebarRooms());
  dispatch(getMessagesForCurrentChannel());
  dispatch(loadAndSubscribeToChannels());
  dispatch(openActiveRoom());
  dispatch(refetchTeams());
};
