import {getOccupantUserId} from '#/chat/state/addressing/jids';
import {isArchiveId} from '#/chat/state/messages/archiveIds';
import {
  getUriMention,
  mentionUriToUserId,
  selectMentionTypeFromUri,
} from '#/chat/state/messages/mentions';
import {selectMessageChannelId} from '#/chat/state/messages/selectors';
import {
  EventMessageTypes,
  type Mention,
  type Message,
  type MessageEdit,
  type Reactions,
  type Reference,
} from '#/chat/state/messages/types';
import {NamespaceType} from '#/chat/state/namespaces';
import type {Pin} from '#/chat/state/operations/actions';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {clientTimeNow} from '#/core/time/clock';
import {selectIsServerTimeKnown, selectServerTimeNow} from '#/core/time/serverTime';
import {
  getChild,
  getChildByNamespace,
  getChildElements,
  getChildNodes,
  getChildText,
  getChildTexts,
  hasChildNode,
  type Stanza,
  type XmlElement,
} from '../xml';
import {type ConverterContext, getCurrentUserId, getJidNode, parseDataFragment} from './conversion';

interface MessageStanzaArgs {
  messageStanza: Stanza;
  isGroupChat?: boolean;
}

export function microSecondTimeStringToNumber(text: string): number {
  if (text.length !== 27 || !text.endsWith('Z')) {
    throw new Error(
      `microSecondTimeStringToNumber: the timeString passed should look like '2017-05-17T16:48:23.039838Z'\n      but was: ${text}`,
    );
  }
  return Date.parse(`${text.slice(0, 23)}Z`) * 1000 + Number(text.slice(23, 26));
}

/**
 * How far a message's time is allowed to be ahead of the estimated server time. The estimate can be
 * wrong by two days if the user changes the phone's clock while the app runs.
 */
const MAX_CLOCK_DIFFERENCE_MS = 2 * 24 * 60 * 60 * 1000;

/**
 * Whether a message's time is valid and not in the future. On some servers, senders choose the
 * time, so a forged message could remain the newest one forever. Future times are accepted until
 * the server's time is known, because the phone's clock might be wrong.
 */
function isPlausibleTime(milliseconds: number, {getState}: ConverterContext): boolean {
  const isInFuture = milliseconds > selectServerTimeNow(getState()) + MAX_CLOCK_DIFFERENCE_MS;
  return !Number.isNaN(milliseconds) && !(isInFuture && selectIsServerTimeKnown(getState()));
}

let generatedTimestamps = 0;

/**
 * Creates a timestamp with microseconds for a message without one. The last three digits are a
 * counter, so that messages from the same millisecond get different timestamps.
 */
function createTimestamp(element: XmlElement, context: ConverterContext): string {
  const delayTime = Date.parse(getChild(element, 'delay')?._stamp ?? '');
  const time = isPlausibleTime(delayTime, context) ? delayTime : clientTimeNow();
  const serial = String(generatedTimestamps++ % 1000).padStart(3, '0');
  return new Date(time).toISOString().replace('Z', `${serial}Z`);
}

function selectTimestamp(element: XmlElement, context: ConverterContext): string {
  const stamp = element._stamp ?? getChild(element, 'data')?._timestamp;
  return stamp && isPlausibleTime(Date.parse(stamp), context)
    ? stamp
    : createTimestamp(element, context);
}

/**
 * Returns the message's id in the archive of this room or player. Ignores other ids, because the
 * sender could have forged them.
 */
function selectStanzaId(
  element: XmlElement,
  archiveOwnerId: string | undefined,
): string | undefined {
  return getChildElements(element, 'stanza-id').find(
    ({_by}) => _by && _by.split('@')[0] === archiveOwnerId,
  )?._id;
}

/**
 * Returns a message's id and time. Looks for the id in several places, because servers differ. If
 * there is no plausible id, the message's time in microseconds is used, as in the ids of the
 * archive.
 */
function selectIdAndTimestamp(
  element: XmlElement,
  context: ConverterContext,
  archiveOwnerId?: string,
) {
  const timestamp = selectTimestamp(element, context);
  const providedId =
    element._mam_id ??
    getChild(element, 'archived')?._id ??
    selectStanzaId(element, archiveOwnerId) ??
    element._id;
  const isPlausibleId =
    providedId && (!isArchiveId(providedId) || isPlausibleTime(Number(providedId) / 1000, context));
  return {
    timestamp,
    id: isPlausibleId ? providedId : String(microSecondTimeStringToNumber(timestamp)),
  };
}

/** Whether a node contains only text and attributes. */
export const isTextNode = (node: XmlElement[string]): boolean =>
  typeof node === 'string' ||
  (typeof node === 'object' &&
    !Array.isArray(node) &&
    Object.keys(node).every(name => name.startsWith('_')));

function selectBody(element: XmlElement): string {
  const [body] = getChildNodes(element, 'body');
  if (!isTextNode(body))
    throw new TypeError(`Expected message body to be string, got ${typeof body}`);
  return getChildText(element, 'body') ?? '';
}

export const selectIsGroupChatEdited = (element: XmlElement): boolean =>
  Boolean(getChildByNamespace(element, 'x', NamespaceType.GroupChatEdit));

export const selectIsChatEdited = (element: XmlElement): boolean =>
  Boolean(getChildByNamespace(element, 'x', NamespaceType.ChatEdit));

function selectEmojiBlacklist(element: XmlElement): string[] | undefined {
  const list = getChildByNamespace(element, 'x', NamespaceType.Emoji);
  return list && getChildTexts(list, 'id');
}

export function selectUpload(element: XmlElement | undefined): Message['upload'] {
  const image = getChild(getChildByNamespace(element, 'x', NamespaceType.Upload), 'img');
  return image && {src: image._src, id: image._id, sensitive: image._sensitive};
}

export function selectReferences(element: XmlElement): Reference[] | null {
  if (!hasChildNode(element, 'reference')) return null;
  return getChildElements(element, 'reference')
    .filter(({_type}) => _type === 'mention')
    .map(({_begin = '', _end = '', _uri = ''}) => ({
      begin: Number.parseInt(_begin, 10),
      end: Number.parseInt(_end, 10),
      uri: _uri,
      mention: getUriMention(_uri),
    }));
}

/**
 * Parses a chat message. In a room, the author is the last part of the sender's address, for
 * example `room@domain/author@domain`.
 */
export function parseMessage(
  {messageStanza, isGroupChat}: MessageStanzaArgs,
  context: ConverterContext,
): Message {
  const element = messageStanza.asJson;
  const body = selectBody(element);
  const currentUserId = getCurrentUserId(context);
  const sender = getJidNode(element._from);
  const to = isGroupChat ? sender : getJidNode(element._to ?? currentUserId);
  const isOwnDirectMessage = !isGroupChat && sender === currentUserId;
  // Don't spread these fields into the result, because that would double the cost of parsing a
  // message.
  const {id, timestamp} = selectIdAndTimestamp(
    element,
    context,
    isGroupChat ? sender : currentUserId,
  );
  return {
    id,
    timestamp,
    clientId: element._id,
    channelId: isOwnDirectMessage ? to : sender,
    from: (isGroupChat && getOccupantUserId(element._from)) || sender,
    to,
    body,
    isEdited: selectIsGroupChatEdited(element) || selectIsChatEdited(element),
    references: selectReferences(element),
    emojiBlacklist: selectEmojiBlacklist(element),
    upload: selectUpload(element),
  };
}

/**
 * Returns the message inside a "carbon copy". The server sends such a copy for each message from or
 * to the player's other devices. The copy's timestamp replaces the message's timestamp.
 */
export function unwrapCarbon({asJson}: Stanza, kind: 'sent' | 'received'): Stanza | undefined {
  const forwardedMessage = getChild(asJson, kind, 'forwarded', 'message');
  if (!forwardedMessage) return undefined;
  const _stamp = getChild(asJson, 'data')?._timestamp ?? forwardedMessage._stamp;
  return {nodeName: 'message', asJson: {...forwardedMessage, _stamp}};
}

/** Parses the carbon copy of a message that the player has sent from another device. */
export function parseForwarded(
  {forwardedStanza}: {forwardedStanza: Stanza},
  context: ConverterContext,
) {
  const messageStanza = unwrapCarbon(forwardedStanza, 'sent');
  if (!messageStanza) throw new Error('The carbon copy contains no message');
  return parseMessage({messageStanza, isGroupChat: false}, context);
}

/**
 * Returns the channel in which a message was edited or deleted. In one-to-one chats, the sender can
 * be the server, so the channel is taken from the stored message.
 */
function getEventChannelId(
  {messageStanza, isGroupChat = true}: MessageStanzaArgs,
  messageId: string | undefined,
  {getState}: ConverterContext,
): string | undefined {
  if (isGroupChat) return getJidNode(messageStanza.asJson._from);
  return messageId ? selectMessageChannelId(getState(), {messageId}) : undefined;
}

export function parseDeletedMessage(messageArgs: MessageStanzaArgs, context: ConverterContext) {
  const items = getChildElements(
    getChild(messageArgs.messageStanza.asJson, 'x', 'deleted'),
    'item',
  );
  const messageIds = items.flatMap(({_id}) => _id ?? []);
  return {messageIds, channelId: getEventChannelId(messageArgs, messageIds[0], context)};
}

export function parseEditedMessage(
  messageArgs: MessageStanzaArgs,
  context: ConverterContext,
): MessageEdit {
  const element = messageArgs.messageStanza.asJson;
  const {id} = selectIdAndTimestamp(element, context);
  return {
    id,
    channelId: getEventChannelId(messageArgs, id, context),
    body: selectBody(element),
    emojiBlacklist: selectEmojiBlacklist(element),
  };
}

/**
 * Parses the fields that all notices of a room have in common, such as the notice about new
 * members.
 */
function parseRoomEvent(element: XmlElement, context: ConverterContext): Message {
  const room = getJidNode(element._from);
  return {
    ...selectIdAndTimestamp(element, context, room),
    channelId: room,
    from: room,
    to: room,
    body: selectBody(element),
    references: [],
    isEdited: false,
  };
}

export function parseJoinedMessage(
  {messageStanza: {asJson: element}}: MessageStanzaArgs,
  context: ConverterContext,
): Message {
  const userIds = getChildElements(getChild(element, 'x'), 'item').map(({_jid}) =>
    getJidNode(_jid),
  );
  return {...parseRoomEvent(element, context), eventType: EventMessageTypes.JOIN, userIds};
}

/** Parses a room's notice about a new subscriber of a product. */
export function parseSubbedMessage(
  {messageStanza: {asJson: element}}: MessageStanzaArgs,
  context: ConverterContext,
): Message {
  const [productId, subscription] =
    Object.entries(parseDataFragment(getChild(element, 'x')))[0] ?? [];
  const {gifter_id, period} = (subscription ?? {}) as {
    gifter_id?: string;
    period?: string | number;
  };
  return {
    ...parseRoomEvent(element, context),
    from: getJidNode(getChildText(getChild(element, 'x'), 'jid')),
    eventType: EventMessageTypes.SUBSCRIPTION,
    productId,
    period,
    gifterId: gifter_id,
  };
}

export const parseInvite = ({asJson}: Stanza): string => getJidNode(asJson._from);

export function parseReadMessage({asJson}: Stanza) {
  const read = getChild(asJson, 'read');
  return {timestamp: read?._timestamp ?? '', channelId: getJidNode(read?._jid)};
}

/** Parses the notice that somebody has mentioned the player in a room. */
export function parseMention({asJson}: Stanza): Mention & {roomName?: string} {
  const mention = getChild(asJson, 'mention');
  const title = getChildText(asJson, 'title');
  return {
    body: getChildText(mention, 'context'),
    channelId: getJidNode(getChild(mention, 'part', 'stanza-id')?._by),
    from: getJidNode(asJson._from),
    references: getChildTexts(getChild(asJson, 'references'), 'uri').flatMap(uri => {
      const type = selectMentionTypeFromUri(uri);
      return type ? {type, guid: mentionUriToUserId(uri)} : [];
    }),
    roomName: title && xmlUnescape(title),
  };
}

const parsePinnedMessage = (
  element: XmlElement,
  channelId: string,
  context: ConverterContext,
): Message => ({
  ...selectIdAndTimestamp(element, context, channelId),
  channelId,
  from: getJidNode(element._from),
  to: channelId,
  body: selectBody(element),
  references: selectReferences(element),
});

export function parsePinned(
  {stanza: {asJson}}: {stanza: Stanza},
  context: ConverterContext,
): {message: Message; pin: Pin} {
  const element = getChild(asJson, 'query', 'message') ?? {};
  const message = parsePinnedMessage(element, getJidNode(asJson._from), context);
  return {message, pin: {isRead: false, messageId: message.id}};
}

/**
 * Parses the pinned messages of a room. The stanza's `read` elements contain the ids of the pinned
 * messages that the player has read.
 */
export function parsePinnedHistory(
  {stanza: {asJson}}: {stanza: Stanza},
  context: ConverterContext,
) {
  const channelId = getJidNode(asJson._from);
  const readIds = new Set(getChildElements(asJson, 'read').map(({_id}) => _id));
  const messages = getChildElements(asJson, 'message').map(element =>
    parsePinnedMessage(element, channelId, context),
  );
  return {
    channelId,
    messages: Object.fromEntries(messages.map(message => [message.id, message])),
    pins: Object.fromEntries(
      messages.map(({id}) => [id, {messageId: id, isRead: readIds.has(id)}]),
    ),
  };
}

export function parseReactions({asJson}: Stanza): Reactions | null {
  const items = getChildElements(getChild(asJson, 'reactions'), 'item').filter(({_id}) => _id);
  if (items.length === 0) return null;
  return Object.fromEntries(
    items.map(item => [item._id, getChildTexts(item, 'jid').map(getJidNode)]),
  );
}
