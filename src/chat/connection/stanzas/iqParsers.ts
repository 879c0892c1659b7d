import type {RootState} from '#/app/rootReducer';
import {getJidNodeChannelType, jidNodeToGuid} from '#/chat/state/addressing/channelIds';
import {selectNode} from '#/chat/state/addressing/jids';
import type {Counter} from '#/chat/state/counters/types';
import type {HistoryPosition} from '#/chat/state/history/actions';
import {selectQueryChannelId} from '#/chat/state/history/selectors';
import {getArchiveIdTimestamp} from '#/chat/state/messages/archiveIds';
import {sendMessageTracker} from '#/chat/state/messages/sendMessageTracker';
import type {Message, Reactions} from '#/chat/state/messages/types';
import {NamespaceType} from '#/chat/state/namespaces';
import {selectPin} from '#/chat/state/operations/selectors';
import {selectHasVCard} from '#/chat/state/vCards/selectors';
import {isTrueAttribute, stanza as stanzaText, xmlEscape} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {isRecord} from '#/core/records';
import {getChild, getChildElements, type Stanza, type XmlElement} from '../xml';
import {
  type ConverterContext,
  getJidNode,
  isFromUntrustedSender,
  isPlayerJid,
  parseDataFragment,
} from './conversion';
import {describeStanza} from './errorReports';
import * as messageParsers from './messageParsers';
import {selectIsUserSubbed, selectIsUsersJoined} from './messages';

/** Finds pending requests by the id of their IQ, which is XMPP's name for a request or response. */
export interface RequestTracker<Request> {
  selectRequestByFind(state: RootState, fields: {queryId: string}): Request | undefined;
}

/** Returns the pending request to which an IQ responds. */
export const findRequest = <Request>(
  tracker: RequestTracker<Request>,
  {asJson}: Stanza,
  context: ConverterContext,
) =>
  asJson._id ? tracker.selectRequestByFind(context.getState(), {queryId: asJson._id}) : undefined;

/** Creates a parser that returns the pending request to which a successful IQ responds. */
export const parseSuccess =
  <Request>(tracker: RequestTracker<Request>) =>
  (stanza: Stanza, context: ConverterContext) => {
    const request = findRequest(tracker, stanza, context);
    if (!request) throw new Error(`no matching request for ${stanza.asJson._id}`);
    return {request};
  };

/** Like `parseSuccess`, but for errors. Also returns the error's code. */
export const parseFailure =
  <Request>(tracker: RequestTracker<Request>) =>
  (stanza: Stanza, context: ConverterContext) => ({
    ...parseSuccess(tracker)(stanza, context),
    status: getChild(stanza.asJson, 'error')?._code,
  });

export const getQuery = ({asJson}: Stanza) => getChild(asJson, 'query');

export const parseConversationList = (stanza: Stanza) =>
  getChildElements(getChild(getQuery(stanza), 'convs'), 'item').flatMap(({_jid}) =>
    _jid ? {jid: _jid} : [],
  );

/**
 * Parses the server's confirmation that it has stored a sent message. Returns undefined if no
 * message with this id is waiting for a confirmation.
 */
export function parseChatSendMessageSuccess(stanza: Stanza, {getState}: ConverterContext) {
  const storedMessage = getChild(getQuery(stanza), 'message');
  const request =
    storedMessage?._id && sendMessageTracker.selectRequest(getState(), {id: storedMessage._id});
  if (!request || !storedMessage._mam_id) return undefined;
  const message: Message = {
    id: storedMessage._mam_id,
    clientId: request.id,
    channelId: request.channelId,
    from: request.from,
    to: request.messageTo,
    // Prefer the server's timestamp, because the message might have been queued for a long time.
    timestamp:
      storedMessage._stamp ?? getArchiveIdTimestamp(storedMessage._mam_id) ?? request.timestamp,
    body: xmlEscape(request.body),
    references: request.references,
    isEdited: false,
    upload: messageParsers.selectUpload(storedMessage),
  };
  return {request, message};
}

/** Counters with shorter names belong to the server's own accounts and are ignored. */
const GUID_LENGTH = 36;

const parseCount = (text = '') => Number.parseInt(text, 10) || 0;

/** Parses the unread counts and the last message of one channel. */
const parseCounter = (element: XmlElement, channelId: string): Counter => ({
  channelId,
  channelType: getJidNodeChannelType(channelId),
  lastSeen: element._last_seen,
  lastSent: element._last_sent,
  preview: element._preview && xmlEscape(element._preview),
  preview_from: element._preview_from,
  preview_id: element._preview_id,
  unreadMentions: parseCount(element._unread_mentions),
  unreadMessages: parseCount(element._unread),
});

/** Parses the unread counts of all channels. `result` contains the ids of the channels. */
export function parseCounters(stanza: Stanza) {
  const query = getQuery(stanza);
  const counterList = [
    ...getChildElements(query, 'user'),
    ...getChildElements(query, 'room'),
  ].flatMap(element =>
    element._name && element._name.length >= GUID_LENGTH
      ? parseCounter(element, element._name)
      : [],
  );
  return {
    entities: {
      counters: Object.fromEntries(counterList.map(counter => [counter.channelId, counter])),
    },
    result: counterList.map(({channelId}) => channelId),
  };
}

/**
 * Parses the player's subscriptions to products. In the network format, `s` contains the
 * subscriptions by product id, and `i` is the id of the entity to which the product belongs.
 */
export function parseCurrentUserMetaUpdate(stanza: Stanza) {
  const result = selectNode(stanza.asJson._from);
  const {s: subscriptions} = parseDataFragment(getQuery(stanza));
  if (!isRecord(subscriptions)) return {entities: {}, result};
  const productMemberships = Object.fromEntries(
    Object.entries(subscriptions).map(([productId, entry]) => [
      productId,
      {productId, entityId: (entry as {i?: string} | null)?.i},
    ]),
  );
  return {entities: {subscriptions, productMemberships}, result};
}

export function parsePinnedMessages(stanza: Stanza, context: ConverterContext) {
  const {messages, pins} = messageParsers.parsePinnedHistory({stanza}, context);
  return {entities: {messages, pins}, result: Object.keys(messages)};
}

/** Returns the payload for a successful request to pin or unpin a message. */
export const parsePinUpdate = ({messageId}: {messageId: string}) => ({
  entities: {pins: {[messageId]: {messageId, isRead: false}}},
  result: messageId,
});

export function parseReadPins(
  {messageIds}: {messageIds: readonly string[]},
  {getState}: ConverterContext,
) {
  const result = messageIds.filter(messageId => selectPin(getState(), {messageId}));
  const pins = Object.fromEntries(result.map(messageId => [messageId, {messageId, isRead: true}]));
  return {entities: {pins}, result};
}

export function parsePinned(stanza: Stanza, context: ConverterContext) {
  const {message, pin} = messageParsers.parsePinned({stanza}, context);
  const {id} = message;
  return {entities: {messages: {[id]: message}, pins: {[id]: pin}}, result: id};
}

export function parseUnpinned(stanza: Stanza) {
  const id = getChild(getQuery(stanza), 'unpinned')?._id ?? '';
  const channelId = getJidNode(stanza.asJson._from);
  return {channelId, id, entities: {pins: {[id]: false as const}}, result: id};
}

export function parseUserMuted(stanza: Stanza) {
  const {_jid, _expire, _by} = getChild(getQuery(stanza), 'muted') ?? {};
  const channelId = getJidNode(stanza.asJson._from);
  return {channelId, userId: getJidNode(_jid), expire: _expire, by: selectNode(_by)};
}

export const parseUserUnmuted = (stanza: Stanza) => ({
  channelId: getJidNode(stanza.asJson._from),
  userId: getJidNode(getChild(getQuery(stanza), 'unmuted')?._jid),
});

export function parseMessageReaction(stanza: Stanza) {
  const query = getQuery(stanza);
  const {_mam_id, _id, _jid} = getChild(query, 'add') ?? getChild(query, 'remove') ?? {};
  if (!_mam_id || !_id) throw new Error('The reaction has no message id or no emoji');
  return {messageId: _mam_id, emojiId: _id, userId: getJidNode(_jid)};
}

/**
 * Creates a parser that returns the id of the archived channel. This is a room's id, or the id of
 * the other player in a one-to-one chat.
 */
export const parseArchivedStanza = (name: string) => (stanza: Stanza) => {
  const {_room, _user} = getChild(getQuery(stanza), name) ?? {};
  return _room || _user;
};

/** Creates a parser that returns the id of the blocked or unblocked user. */
const createBlockParser =
  (name: 'block' | 'unblock') =>
  ({asJson}: Stanza) => ({
    entityId: getJidNode(jidNodeToGuid(getChild(asJson, name, 'item')?._jid ?? '').guid),
  });

export const parseEntityBlockedStanza = createBlockParser('block');
export const parseEntityUnblockedStanza = createBlockParser('unblock');

/** Creates a function that builds the XML of an event about a blocked or unblocked user. */
const createBlockStanzaMaker =
  (name: 'block' | 'unblock') =>
  ({from, to, jid}: {from: string; to: string; jid: string}) =>
    stanzaText`
    <iq from='${from}' to='${to}' type='set' xmlns='${NamespaceType.Client}'>
      <${name} xmlns='${NamespaceType.Blocking}'><item jid='${jid}'/></${name}>
    </iq>`;

export const makeEntityBlockedStanza = createBlockStanzaMaker('block');
export const makeEntityUnblockedStanza = createBlockStanzaMaker('unblock');

export const selectIsHistoryComplete = ({asJson}: Stanza): boolean =>
  isTrueAttribute(getChild(asJson, 'fin')?._complete);

/**
 * Returns the channel to which a page of message history belongs. Returns undefined if the request
 * for the page is no longer pending, for example after a reconnect.
 */
export const selectHistoryChannelId = ({asJson}: Stanza, {getState}: ConverterContext) =>
  selectQueryChannelId(getState(), {queryId: asJson._id ?? ''});

/**
 * Parses one message of the history, which can also be a notice about new members or subscribers.
 */
function parseArchivedMessage(
  messageStanza: Stanza,
  isGroupChat: boolean,
  context: ConverterContext,
): Message {
  const {parseJoinedMessage, parseSubbedMessage, parseMessage} = messageParsers;
  if (selectIsUsersJoined(messageStanza)) return parseJoinedMessage({messageStanza}, context);
  if (selectIsUserSubbed(messageStanza)) return parseSubbedMessage({messageStanza}, context);
  return parseMessage({messageStanza, isGroupChat}, context);
}

/**
 * Returns the id and time of the oldest message on a page of history, even if this message can't be
 * parsed.
 */
export function selectOldestPosition({asJson}: Stanza): HistoryPosition | undefined {
  const {_mam_id: id, _stamp: timestamp} = getChildElements(asJson, 'message')[0] ?? {};
  return id && timestamp ? {id, timestamp} : undefined;
}

/**
 * Limits how many names and avatars (vCards) are requested for the users who have reacted to
 * messages. A forged reaction can name thousands of users.
 */
const MAX_REACTORS_TO_FETCH = 100;

/** Parses a page of history. Skips invalid messages, so that the others are still shown. */
export function parseHistory(stanza: Stanza, isGroupChat: boolean, context: ConverterContext) {
  const channelId = selectHistoryChannelId(stanza, context);
  if (!channelId) return undefined;
  const messages = new Map<string, Message>();
  const messageReactions = new Map<string, Reactions>();
  const userIds = new Set<string>();
  const reactorIds = new Set<string>();
  for (const asJson of getChildElements(stanza.asJson, 'message')) {
    const messageStanza = {nodeName: 'message', asJson};
    try {
      const message = parseArchivedMessage(messageStanza, isGroupChat, context);
      messages.set(message.id, message);
      const reactions = messageParsers.parseReactions(messageStanza);
      if (reactions) messageReactions.set(message.id, reactions);
      for (const userId of Object.values(reactions ?? {}).flat()) reactorIds.add(userId);
      const isSentByRoom = isGroupChat && message.from === channelId;
      if (!isSentByRoom) userIds.add(message.from);
    } catch (error) {
      const isAuthorsFault =
        isPlayerJid(asJson._from) || isFromUntrustedSender(messageStanza, context);
      if (isAuthorsFault) logger.warn(error);
      else logger.error(error, {extra: [['message', describeStanza(asJson)]]});
    }
  }
  const userIdsToFetch = [...userIds, ...[...reactorIds].slice(0, MAX_REACTORS_TO_FETCH)];
  const [firstMessage] = messages.values();
  return {
    channelId,
    queryId: stanza.asJson._id ?? '',
    isComplete: selectIsHistoryComplete(stanza),
    oldest:
      selectOldestPosition(stanza) ??
      (firstMessage && {id: firstMessage.id, timestamp: firstMessage.timestamp}),
    messages: Object.fromEntries(messages),
    messageReactions: Object.fromEntries(messageReactions),
    vCardsToFetch: [...new Set(userIdsToFetch)].filter(
      userId => !selectHasVCard(context.getState(), {userId}),
    ),
  };
}
