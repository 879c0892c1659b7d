import {
  ALLOWED_IN_SIDEBAR,
  isChannelTypeIn,
  isRoomType,
} from '#/chat/state/addressing/channelTypes';
import {
  selectActiveChannel,
  selectChannel,
  selectRoomIdsToCount,
} from '#/chat/state/channels/selectors';
import {selectSidebarChannels} from '#/chat/state/channels/sidebarChannels';
import {selectChannelCounters} from '#/chat/state/counters/selectors';
import {getCounters} from '#/chat/state/counters/thunks';
import type {WithChannelId} from '#/chat/state/ids';
import {rejoinRoom} from '#/chat/state/rooms/actions';
import {selectSubscriptionLevel} from '#/chat/state/rooms/selectors';
import {openRoom, subscribe} from '#/chat/state/rooms/thunks';
import {joinTracker} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import {dispatchDebounced} from '#/chat/state/timers';
import {selectIsConnected} from '#/navigation/connection/chatConnection';

/** Limits the load on the server, because a player can be in the rooms of a hundred teams. */
const MAX_CONCURRENT_JOINS = 5;

/**
 * Joins the next rooms of the chat list, because a room sends its messages only to players who have
 * joined it. Returns whether these were the last rooms to join.
 */
export const joinNextSidebarRooms = (): ChatThunk<boolean> => (dispatch, getState) => {
  const state = getState();
  if (!selectIsConnected(state)) return false;
  const unjoinedRooms = selectSidebarChannels(state).filter(
    room => isRoomType(room.channelType) && selectSubscriptionLevel(state, room) === 'NONE',
  );
  const isJoining = (room: WithChannelId) => Boolean(joinTracker.selectRequest(state, room));
  const waitingRooms = unjoinedRooms.filter(
    room => !isJoining(room) && !joinTracker.selectHasFailed(state, room),
  );
  const pendingJoinCount = unjoinedRooms.filter(isJoining).length;
  const nextRooms = waitingRooms.slice(0, Math.max(MAX_CONCURRENT_JOINS - pendingJoinCount, 0));
  for (const {channelId, channelType} of nextRooms) {
    dispatch(subscribe({channelId, channelType, level: 'SOME'}));
  }
  return nextRooms.length > 0 && nextRooms.length === waitingRooms.length;
};

/**
 * The player's rooms arrive in several responses, for example one for teams and one for hubs. Wait
 * a moment after each response, so that the unread counts of all rooms are requested at once.
 */
const REFETCH_DELAY_MS = 1000;

const refetchCounters = () =>
  dispatchDebounced('rooms', REFETCH_DELAY_MS, getCounters({isBackground: true}));

export const fetchMissingCounters = (): ChatThunk => (dispatch, getState) => {
  const isMissingCounters = (channelId: string) => !selectChannelCounters(getState(), {channelId});
  if (selectRoomIdsToCount(getState()).some(isMissingCounters)) dispatch(refetchCounters());
};

/**
 * Joins the next rooms of the chat list. After the last rooms, refetches the unread counts, because
 * the previous counts might lack messages that arrived before the joins.
 */
export const joinRemainingSidebarRooms = (): ChatThunk => dispatch => {
  if (dispatch(joinNextSidebarRooms())) dispatch(refetchCounters());
};

/**
 * Joins a room again if the player has dropped out of it or couldn't join. If the room is on
 * screen, its list of members is loaded too. Rooms of the chat list are joined a few at a time.
 */
export const rejoinLostRoom =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    const room = selectChannel(getState(), {channelId});
    if (!room) return;
    dispatch(rejoinRoom({channelId}));
    if (channelId === selectActiveChannel(getState())) dispatch(openRoom(room));
    else if (isChannelTypeIn(ALLOWED_IN_SIDEBAR, room.channelType))
      dispatch(joinNextSidebarRooms());
    else dispatch(subscribe({...room, level: 'SOME'}));
  };
