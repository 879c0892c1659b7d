import {selectIsOnline} from '#/core/device/connectivity';
import logger from '#/core/log/logger';
import {getJidNodeChannelType} from '../addressing/channelIds';
import {isRoomType} from '../addressing/channelTypes';
import {
  selectChannelsLoaded,
  selectCurrentUserJid,
  selectJid,
  selectRoomIdsToCount,
} from '../channels/selectors';
import {dispatchAndEmit} from '../hostEvents';
import type {WithChannelId} from '../ids';
import {NamespaceType} from '../namespaces';
import type {ChatThunk} from '../services';
import {dispatchDebounced, RESPONSE_TIMEOUT_MS} from '../timers';
import {stanza, xml} from '../xmlTemplate';
import * as actions from './actions';
import {selectChannelCounters, selectLastSent, selectUnreadMessages} from './selectors';
import {hasUnreadAfter} from './slice';
import type {Counters} from './types';

export function makeGetCountersStanza(channelIds: readonly string[], hasPreview: boolean): string {
  for (const id of channelIds) if (!id) logger.error(`Channel ${id} not available`);
  return stanza`
    <iq type='get' xmlns='${NamespaceType.Client}'>
      <query xmlns='${NamespaceType.Counters}'>
        ${hasPreview && xml`<preview />`}
        ${channelIds.filter(Boolean).map(id => xml`<room name='${id}'/>`)}
      </query>
    </iq>`;
}

const handleCountersTimeout: ChatThunk = (dispatch, getState) => {
  if (!selectChannelsLoaded(getState())) dispatch(actions.countersTimedOut());
};

interface CountersQuery {
  /**
   * The rooms whose unread counts are requested. By default, these are all rooms. The response
   * always includes the one-to-one chats.
   */
  channelIds?: readonly string[];
  /** Whether the chat list should stay visible during the request, without a loading indicator. */
  isBackground?: boolean;
}

/** Requests the unread counts and the latest messages of channels. */
export const getCounters =
  ({channelIds, isBackground}: CountersQuery = {}): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    if (!isBackground) {
      dispatch(actions.fetchCountersAction());
      dispatch(dispatchDebounced('counters', RESPONSE_TIMEOUT_MS, handleCountersTimeout));
    }
    const rooms = channelIds ?? selectRoomIdsToCount(getState());
    chatConnection.enqueue('sendIQ', [makeGetCountersStanza(rooms, chatConnection.fetchPreview)]);
  };

const REFETCH_DELAY_MS = 1000;

/**
 * Refetches unread counts after a short delay, so that a burst of changes causes only one request.
 * The request names only rooms, because one-to-one chats are part of every response.
 */
export const refetchUnreadCounts =
  ({channelId}: Partial<WithChannelId>): ChatThunk =>
  (dispatch, getState) => {
    if (channelId && !selectChannelCounters(getState(), {channelId})) return;
    const roomIds = channelId && isRoomType(getJidNodeChannelType(channelId)) ? [channelId] : [];
    const query = getCounters({channelIds: roomIds, isBackground: true});
    dispatch(dispatchDebounced(`recount ${roomIds}`, REFETCH_DELAY_MS, query));
  };

export const receiveCounters = ({entities: {counters}}: {entities: {counters: Counters}}) =>
  dispatchAndEmit(actions.receiveCountersAction({counters}), 'RECEIVE_COUNTERS');

/**
 * In a busy room, a read marker from another device is often one message behind. The next marker
 * usually follows soon, so wait before refetching the unread count.
 */
const READ_MARKER_DELAY_MS = 5000;

const refetchIfUnread =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    if (selectUnreadMessages(getState(), {channelId})) dispatch(refetchUnreadCounts({channelId}));
  };

/** Handles a read marker that was sent by this device or another device of the user. */
export const receiveMarkAsRead =
  (marker: actions.ReadMarker): ChatThunk =>
  (dispatch, getState) => {
    const counter = selectChannelCounters(getState(), marker);
    dispatch(dispatchAndEmit(actions.markChannelAsReadAction(marker), 'CHANNEL_MARKED_AS_READ'));
    if (counter && hasUnreadAfter(counter, marker))
      dispatch(
        dispatchDebounced(
          `behind ${marker.channelId}`,
          READ_MARKER_DELAY_MS,
          refetchIfUnread(marker),
        ),
      );
  };

/** Marks a channel as read up to its latest message, on all of the user's devices. */
export const markAsRead =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    const state = getState();
    const timestamp = selectLastSent(state, {channelId});
    if (!selectIsOnline(state) || !timestamp) return;
    chatConnection.enqueue('send', [
      stanza`
        <message to='${selectCurrentUserJid(state)}' xmlns='${NamespaceType.Client}'>
          <read jid='${selectJid(state, {channelId})}' timestamp='${timestamp}'/>
        </message>`,
    ]);
    dispatch(receiveMarkAsRead({channelId, timestamp}));
  };
