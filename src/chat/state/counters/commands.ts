import {selectIsOnline} from '#/core/device/connectivity';
import logger from '#/core/log/logger';
import {
  selectChannelsLoaded,
  selectCurrentUserJid,
  selectGroupChatChannelIds,
  selectJid,
} from '../channels/selectors';
import {dispatchAndEmit} from '../hostEvents';
import type {OfChannel} from '../ids';
import {NamespaceType} from '../namespaces';
import type {ChatCommand} from '../services';
import {stanza, xml} from '../stanzaText';
import {ANSWER_TIME_LIMIT, later} from '../timers';
import * as actions from './actions';
import {selectChannelCounters, selectLastSent} from './selectors';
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

const stopWaiting: ChatCommand = (dispatch, getState) => {
  if (!selectChannelsLoaded(getState())) dispatch(actions.countersOverdue());
};

interface CountersQuery {
  /** The user's rooms, unless others are named. One-to-one chats are answered unasked. */
  channelIds?: readonly string[];
  /** The chat list doesn't wait for the answer. */
  isQuiet?: boolean;
}

export const getCounters =
  ({channelIds, isQuiet}: CountersQuery = {}): ChatCommand =>
  (dispatch, getState, {chatConnection}) => {
    if (!isQuiet) {
      dispatch(actions.fetchCountersAction());
      dispatch(later('counters', ANSWER_TIME_LIMIT, stopWaiting));
    }
    const rooms = channelIds ?? selectGroupChatChannelIds(getState());
    chatConnection.enqueue('sendIQ', [makeGetCountersStanza(rooms, chatConnection.fetchPreview)]);
  };

const RECOUNT_DELAY = 1000;

/** Asks again for the counts of a room that has any: once, however many reasons come in a burst. */
export const recount =
  ({channelId}: OfChannel): ChatCommand =>
  (dispatch, getState) => {
    if (!selectChannelCounters(getState(), {channelId})) return;
    const query = getCounters({channelIds: [channelId], isQuiet: true});
    dispatch(later(`recount ${channelId}`, RECOUNT_DELAY, query));
  };

export const receiveCounters = ({entities: {counters}}: {entities: {counters: Counters}}) =>
  dispatchAndEmit(actions.receiveCountersAction({counters}), 'RECEIVE_COUNTERS');

/** The user has read a channel, here or on another device. */
export const receiveMarkAsRead = (marker: actions.ReadMarker) =>
  dispatchAndEmit(actions.markChannelAsReadAction(marker), 'CHANNEL_MARKED_AS_READ');

export const markAsRead =
  ({channelId}: OfChannel): ChatCommand =>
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
