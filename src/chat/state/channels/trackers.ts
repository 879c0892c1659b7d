/*
 * Builds the XMPP IQ stanzas that archive a conversation and that read or write the conversation
 * list, and pairs each with a request tracker. A tracker's `stateKey` matches the name under which
 * `chatSlices` mounts its reducer, so rename both together. The success action of the archive
 * tracker also drives the channel slices.
 */
import type {WithChannelId, WithUserId} from '../ids';
import {NamespaceType} from '../namespaces';
import {makeIqTracker} from '../requests/makeIqTracker';
import {stanza, xml} from '../xmlTemplate';
import type {Conversation} from './types';

type Query = {queryId: string};
type ArchiveArgs = WithChannelId & {isRoom?: boolean; isUnarchiving?: boolean};
type ConversationListArgs = {items: Conversation[]};

/**
 * `isRoom` picks the attribute that holds the channel id: `room` if true, `user` if false or
 * omitted. Callers must therefore set it for rooms.
 */
export const makeArchiveConversation = ({
  channelId,
  isRoom,
  isUnarchiving,
  queryId,
}: ArchiveArgs & Query) => stanza`
  <iq id='${queryId}' type='set'>
    <query xmlns='${NamespaceType.Archive}'>
      <${isUnarchiving ? 'unarchived' : 'archived'} ${isRoom ? 'room' : 'user'}='${channelId}'/>
    </query>
  </iq>`;

/** Requests the conversation list, which the server stores for all of the user's devices. */
export const makeGetConversationList = ({queryId}: Query) => stanza`
  <iq id='${queryId}' type='get'>
    <query xmlns='${NamespaceType.ModPrivate}'>
      <convs xmlns='${NamespaceType.CuratedListV1}'/>
    </query>
  </iq>`;

export const makeSetConversationList = ({items, queryId}: ConversationListArgs & Query) => stanza`
  <iq id='${queryId}' type='set'>
    <query xmlns='${NamespaceType.ModPrivate}'>
      <convs xmlns='${NamespaceType.CuratedListV1}'>
        ${items.map(({jid}) => xml`<item jid='${jid}'/>`)}
      </convs>
    </query>
  </iq>`;

/**
 * On success, the slices remove `request.channelId` from `channels` and clear it from
 * `activeChannels`. That suits archiving only, so the argument type leaves out `isUnarchiving`.
 */
export const archiveConversationTracker = makeIqTracker<
  WithChannelId & {isRoom?: boolean},
  'channelId'
>({
  actionId: 'ARCHIVE_CONVERSATION',
  recordKey: 'channelId',
  stateKey: 'archiveConversationRequests',
  makeStanza: makeArchiveConversation,
});

export const conversationListTracker = makeIqTracker<WithUserId, 'userId'>({
  actionId: 'CONVERSATION_LIST',
  recordKey: 'userId',
  stateKey: 'conversationListRequests',
  // No time limit, because this request would always time out. Its response is recognized by an XML
  // namespace instead of the request's id, so nothing marks the request as finished.
  timeLimit: false,
  makeStanza: makeGetConversationList,
});

/**
 * `channelId` only keys the request's record. The stanza contains just `items`, so an empty array
 * sends an empty list.
 */
export const setConversationListTracker = makeIqTracker<
  WithChannelId & ConversationListArgs,
  'channelId'
>({
  actionId: 'SET_CONVERSATION_LIST',
  recordKey: 'channelId',
  stateKey: 'setConversationListRequests',
  makeStanza: makeSetConversationList,
});

export const archiveConversation = archiveConversationTracker.requestMethod;
export const fetchConversationList = conversationListTracker.requestMethod;
