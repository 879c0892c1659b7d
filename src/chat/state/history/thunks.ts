import {randomId} from '#/platform/random';
import {
  selectActiveChannel,
  selectCurrentUserJid,
  selectIsGroupChat,
  selectJid,
} from '../channels/selectors';
import type {WithChannelId} from '../ids';
import {matchOwnMessages} from '../messages/matchOwnMessages';
import {NamespaceType} from '../namespaces';
import type {ChatThunk} from '../services';
import {dispatchDebounced, RESPONSE_TIMEOUT_MS} from '../timers';
import {getMissingVCards} from '../vCards/thunks';
import {stanza, xml} from '../xmlTemplate';
import * as actions from './actions';
import * as select from './selectors';
import {subtractMicrosecond} from './subtractMicrosecond';

interface ArchiveQuery {
  queryId: string;
  /** Whose archive it is: a room's or the user's own. */
  to?: string;
  /** The other side of a one-to-one chat. */
  peer?: string;
  upTo?: string;
  howMany: number;
}

const renderField = (name: string, value?: string) =>
  !!value && xml`<field var='${name}'><value>${value}</value></field>`;

/** The empty `before` asks for the last page of what the form describes. */
const makeHistoryStanza = ({queryId, to, peer, upTo, howMany}: ArchiveQuery) => stanza`
  <iq type='set' to='${to}' id='${queryId}' xmlns='${NamespaceType.Client}'>
    <query xmlns='${NamespaceType.History}' no_count='true' group='true'>
      <x xmlns='${NamespaceType.DataForm}' type='submit'>
        <field var='FORM_TYPE' type='hidden'><value>${NamespaceType.History}</value></field>
        ${renderField('with', peer)}
        ${renderField('end', upTo)}
      </x>
      <set xmlns='${NamespaceType.Rsm}'><max>${howMany}</max><before/></set>
    </query>
  </iq>`;

const failIfPending =
  (queryId: string): ChatThunk =>
  (dispatch, getState) => {
    if (!select.selectQueryChannelId(getState(), {queryId})) return;
    dispatch(actions.moreMessagesFailureAction({queryId}));
  };

const requestPage =
  ({channelId, ...query}: WithChannelId & Omit<ArchiveQuery, 'to' | 'peer'>): ChatThunk =>
  (dispatch, getState, {chatConnection}) => {
    const state = getState();
    const jid = selectJid(state, {channelId});
    const archive = selectIsGroupChat(state, {channelId})
      ? {to: jid}
      : {to: selectCurrentUserJid(state), peer: jid};
    const {queryId, howMany} = query;
    dispatch(actions.moreMessagesRequestAction({channelId, queryId, howMany}));
    dispatch(
      dispatchDebounced(`history ${channelId}`, RESPONSE_TIMEOUT_MS, failIfPending(queryId)),
    );
    chatConnection.enqueue('sendIQ', [makeHistoryStanza({...query, ...archive})]);
  };

/** Asks for the page before those that a channel has loaded. */
export const loadMoreMessages =
  ({
    channelId,
    howMany = select.HISTORY_PAGE_SIZE,
    queryId = randomId(),
  }: WithChannelId & {howMany?: number; queryId?: string}): ChatThunk =>
  (dispatch, getState) => {
    const state = getState();
    const channel = {channelId};
    if (select.selectIsHistoryComplete(state, channel)) return;
    if (select.selectIsLoadingHistory(state, channel)) return;

    const size = Math.min(howMany, select.selectPageLimit(state, channel));
    // Only pages tell how far back nothing is missing. A message that was sent again after a gap
    // may be far older than all of them, and a page that ended there would skip what lies between.
    const oldestTimestamp = select.selectOldestPagedMessage(state, channel)?.timestamp;
    // A page holds the message at which it ends: one of a single message would bring nothing else.
    const upTo =
      oldestTimestamp && size === 1 ? subtractMicrosecond(oldestTimestamp) : oldestTimestamp;
    dispatch(requestPage({channelId, queryId, upTo, howMany: size}));
  };

export const receiveHistoryMessages =
  ({vCardsToFetch = [], ...page}: actions.HistoryPage & {vCardsToFetch?: string[]}): ChatThunk =>
  (dispatch, getState) => {
    const matchedMessages = matchOwnMessages(getState(), Object.values(page.messages), {
      isPage: true,
    });
    const messages = Object.fromEntries(matchedMessages.map(message => [message.id, message]));
    dispatch(actions.receiveHistoryMessagesAction({...page, messages}));
    dispatch(getMissingVCards(vCardsToFetch));
  };

/** After a reconnection has emptied the store of messages. */
export const getMessagesForCurrentChannel = (): ChatThunk => (dispatch, getState) => {
  const channelId = selectActiveChannel(getState());
  if (channelId) dispatch(loadMoreMessages({channelId}));
};
