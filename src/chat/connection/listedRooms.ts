import {
  ALLOWED_IN_SIDEBAR,
  isChannelTypeIn,
  isRoomType,
} from '#/chat/state/addressing/channelTypes';
import {selectSidebarChannels} from '#/chat/state/channels/chatList';
import {
  selectActiveChannel,
  selectChannel,
  selectCountedRoomIds,
} from '#/chat/state/channels/selectors';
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
const AT_ONCE = 5;

/**
 * Joins the next rooms of the chat list, since a room speaks only to those who are in it. Tells whether
 * these were the last ones.
 */
export const joinListedRooms = (): ChatThunk<boolean> => (dispatch, getState) => {
  const state = getState();
  if (!selectIsConnected(state)) return false;
  const silent = selectSidebarChannels(state).filter(
    room => isRoomType(room.channelType) && selectSubscriptionLevel(state, room) === 'NONE',
  );
  const isUnderWay = (room: WithChannelId) => Boolean(subscribeTracker.selectRequest(state, room));
  const left = silent.filter(
    room => !isUnderWay(room) && !subscribeTracker.selectHasFailed(state, room),
  );
  const next = left.slice(0, Math.max(AT_ONCE - silent.filter(isUnderWay).length, 0));
  for (const {channelId, channelType} of next) {
    dispatch(subscribe({channelId, channelType, level: 'SOME'}));
  }
  return next.length > 0 && next.length === left.length;
};

/** Rooms become known one by one; one query counts them all. */
const COUNT_DELAY = 1000;

const countRooms = () => dispatchDebounced('rooms', COUNT_DELAY, getCounters({isQuiet: true}));

export const countNewRooms = (): ChatThunk => (dispatch, getState) => {
  const isNew = (channelId: string) => !selectChannelCounters(getState(), {channelId});
  if (selectCountedRoomIds(getState()).some(isNew)) dispatch(countRooms());
};

/** What was said in a room between its count and its join is in neither, so they are counted again. */
export const joinFurtherRooms = (): ChatThunk => dispatch => {
  if (dispatch(joinListedRooms())) dispatch(countRooms());
};

/** Enters a lost room again; in full only the one on the screen. One of the chat list waits for its turn. */
export const regainRoom =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    const room = selectChannel(getState(), {channelId});
    if (!room) return;
    dispatch(rejoinRoom({channelId}));
    if (channelId === selectActiveChannel(getState())) dispatch(openRoom(room));
    else if (isChannelTypeIn(ALLOWED_IN_SIDEBAR, room.channelType)) dispatch(joinListedRooms());
    else dispatch(subscribe({...room, level: 'SOME'}));
  };
