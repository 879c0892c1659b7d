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
  /** The address of the archive, which belongs to a room or to the user's own account. */
  to?: string;
  /** The other user of a one-to-one chat. Only messages with this user are returned. */
  peer?: string;
  /** Only messages up to this time are returned. */
  upTo?: string;
  howMany: number;
}

const renderField = (name: string, value?: string) =>
  !!value && xml`<field var='${name}'><value>${value}</value></field>`;

/** The form selects messages, and the empty `before` element requests the newest page of them. */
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

/**
 * Sends a history query. Rooms store their own history, and the user's account stores the history
 * of one-to-one chats.
 */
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

/** Requests the next older page of a channel's history. */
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

    const pageSize = Math.min(howMany, select.selectPageLimit(state, channel));
    // Continue from the oldest message of the loaded pages. The store can also contain a much older
    // message that was sent again. Continuing from that one would skip the messages in between.
    const oldestTimestamp = select.selectOldestPagedMessage(state, channel)?.timestamp;
    // A page includes the message at which it ends. If only one message is requested, the page must
    // end slightly earlier. Otherwise it would contain only the message that is already loaded.
    const upTo =
      oldestTimestamp && pageSize === 1 ? subtractMicrosecond(oldestTimestamp) : oldestTimestamp;
    dispatch(requestPage({channelId, queryId, upTo, howMany: pageSize}));
  };

/** Stores a page of the history, and requests the missing vCards (profiles) of its authors. */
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

/** Reloads the messages of the open channel, because a reconnect removes them from the store. */
export const getMessagesForCurrentChannel = (): ChatThunk => (dispatch, getState) => {
  const channelId = selectActiveChannel(getState());
  if (channelId) dispatch(loadMoreMessages({channelId}));
};
