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
  /** All of the user's rooms, unless some are named. One-to-one chats are answered unasked. */
  channelIds?: readonly string[];
  /** The chat list doesn't wait for the answer. */
  isBackground?: boolean;
}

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
 * Asks again for the counts of a channel that has any: once, however many reasons come in a burst.
 * Those of the one-to-one chats come with every answer, so that one of them needs no name.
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

/** Whoever reads on another device in a busy room is a message behind, and catches up by themselves. */
const READ_MARKER_DELAY_MS = 5000;

const refetchIfUnread =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    if (selectUnreadMessages(getState(), {channelId})) dispatch(refetchUnreadCounts({channelId}));
  };

/** The user has read a channel, here or on another device, up to some message. */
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
