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
import {subscribeTracker} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import {dispatchDebounced} from '#/chat/state/timers';
import {selectIsConnected} from '#/navigation/connection/chatConnection';

/** A player may be in a hundred teams: so many of their rooms are being joined at a time. */
const MAX_CONCURRENT_JOINS = 5;

/**
 * Joins the next rooms of the chat list, since a room speaks only to those who are in it. Tells whether
 * these were the last ones.
 */
export const joinNextSidebarRooms = (): ChatThunk<boolean> => (dispatch, getState) => {
  const state = getState();
  if (!selectIsConnected(state)) return false;
  const unjoinedRooms = selectSidebarChannels(state).filter(
    room => isRoomType(room.channelType) && selectSubscriptionLevel(state, room) === 'NONE',
  );
  const isJoining = (room: WithChannelId) => Boolean(subscribeTracker.selectRequest(state, room));
  const waitingRooms = unjoinedRooms.filter(
    room => !isJoining(room) && !subscribeTracker.selectHasFailed(state, room),
  );
  const nextRooms = waitingRooms.slice(
    0,
    Math.max(MAX_CONCURRENT_JOINS - unjoinedRooms.filter(isJoining).length, 0),
  );
  for (const {channelId, channelType} of nextRooms) {
    dispatch(subscribe({channelId, channelType, level: 'SOME'}));
  }
  return nextRooms.length > 0 && nextRooms.length === waitingRooms.length;
};

/** Rooms become known one by one; one query counts them all. */
const REFETCH_DELAY_MS = 1000;

const refetchCounters = () =>
  dispatchDebounced('rooms', REFETCH_DELAY_MS, getCounters({isBackground: true}));

export const fetchMissingCounters = (): ChatThunk => (dispatch, getState) => {
  const isMissingCounters = (channelId: string) => !selectChannelCounters(getState(), {channelId});
  if (selectRoomIdsToCount(getState()).some(isMissingCounters)) dispatch(refetchCounters());
};

/** What was said in a room between its count and its join is in neither, so they are counted again. */
export const joinRemainingSidebarRooms = (): ChatThunk => dispatch => {
  if (dispatch(joinNextSidebarRooms())) dispatch(refetchCounters());
};

/** Enters a lost room again; in full only the one on the screen. One of the chat list waits for its turn. */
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
