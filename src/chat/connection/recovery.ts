import type {RootState} from '#/app/rootReducer';
import {
  ALLOWED_IN_SIDEBAR,
  isChannelTypeIn,
  isRoomType,
} from '#/chat/state/addressing/channelTypes';
import {
  selectActiveChannel,
  selectChannel,
  selectGroupChatChannels,
} from '#/chat/state/channels/selectors';
import type {Channel} from '#/chat/state/channels/types';
import {connected, reconnected} from '#/chat/state/connectionState';
import {getMessagesForCurrentChannel} from '#/chat/state/history/thunks';
import {selectLocalMessages} from '#/chat/state/messages/selectors';
import {selectRoomPhase, selectSubscriptionLevel} from '#/chat/state/rooms/selectors';
import {loadAndSubscribeToChannels, openRoom, subscribe} from '#/chat/state/rooms/thunks';
import {subscribeTracker} from '#/chat/state/rooms/trackers';
import type {SubscriptionLevel} from '#/chat/state/rooms/types';
import type {ChatThunk} from '#/chat/state/services';
import {joinNextSidebarRooms} from './sidebarRooms';

/**
 * Only the room on the screen loads its members anew. In any other every first word of somebody's
 * presence would pass for a newcomer's.
 */
function getRejoinLevel(state: RootState, {channelId, channelType}: Channel): SubscriptionLevel {
  const room = {channelId};
  if (selectRoomPhase(state, room) === 'notMember') return 'NONE';
  if (channelId === selectActiveChannel(state)) return 'ALL';
  const hasUnsent = Object.keys(selectLocalMessages(state, room) ?? {}).length > 0;
  if (hasUnsent) return 'SOME';
  // Those of the chat list follow by themselves.
  if (isChannelTypeIn(ALLOWED_IN_SIDEBAR, channelType)) return 'NONE';
  const wasJoined =
    selectSubscriptionLevel(state, room) !== 'NONE' || subscribeTracker.selectRequest(state, room);
  return wasJoined ? 'SOME' : 'NONE';
}

const openActiveRoom = (): ChatThunk => (dispatch, getState) => {
  const activeRoom = selectChannel(getState(), {channelId: selectActiveChannel(getState()) ?? ''});
  if (activeRoom && isRoomType(activeRoom.channelType)) dispatch(openRoom(activeRoom));
};

/** The first stream may be so late that the room on the screen has given up waiting for it. */
export const startAfterFirstConnect = (): ChatThunk => dispatch => {
  dispatch(connected());
  dispatch(openActiveRoom());
};

/**
 * Starts anew on a stream that follows a lost one. The joins go first: a room takes no message from
 * outside, and what is said between a page of history and a later join would be in neither.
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
};
