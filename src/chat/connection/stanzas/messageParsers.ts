import {getOccupantUserId} from '#/chat/state/addressing/jids';
import {isArchiveId} from '#/chat/state/messages/archiveIds';
import {
  mentionOfUri,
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
  childIn,
  children,
  getChild,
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

/** Generous, since a phone's clock may be changed from a day ahead to a day behind while the app runs. */
const MAX_AHEAD = 2 * 24 * 60 * 60 * 1000;

/**
 * Where the server sets no time, the sender can: one from the future would stay the newest for ever.
 * A clock that may be wrong itself convicts nobody.
 */
function isCredible(milliseconds: number, {getState}: ConverterContext): boolean {
  const isAhead = milliseconds > selectServerTimeNow(getState()) + MAX_AHEAD;
  return !Number.isNaN(milliseconds) && !(isAhead && selectIsServerTimeKnown(getState()));
}

let unstamped = 0;

/** In the platform's own form. The last digits keep apart what arrives within one millisecond. */
function makeTimestamp(m: XmlElement, context: ConverterContext): string {
  const delayed = Date.parse(getChild(m, 'delay')?._stamp ?? '');
  const time = isCredible(delayed, context) ? delayed : clientTimeNow();
  const serial = String(unstamped++ % 1000).padStart(3, '0');
  return new Date(time).toISOString().replace('Z', `${serial}Z`);
}

function selectTimestamp(m: XmlElement, context: ConverterContext): string {
  const stamp = m._stamp ?? getChild(m, 'data')?._timestamp;
  return stamp && isCredible(Date.parse(stamp), context) ? stamp : makeTimestamp(m, context);
}

/** Only the id that an archive on the message's way has given counts: the room's, or the player's. */
function selectStanzaId(m: XmlElement, archive: string | undefined): string | undefined {
  return children(m, 'stanza-id').find(({_by}) => _by && _by.split('@')[0] === archive)?._id;
}

function selectIdentity(m: XmlElement, context: ConverterContext, archive?: string) {
  const timestamp = selectTimestamp(m, context);
  const given = m._mam_id ?? getChild(m, 'archived')?._id ?? selectStanzaId(m, archive) ?? m._id;
  const isUsable = given && (!isArchiveId(given) || isCredible(Number(given) / 1000, context));
  return {timestamp, id: isUsable ? given : String(microSecondTimeStringToNumber(timestamp))};
}

/** A body may say its language. One that holds elements is no text. */
export const isText = (node: XmlElement[string]): boolean =>
  typeof node === 'string' ||
  (typeof node === 'object' &&
    !Array.isArray(node) &&
    Object.keys(node).every(name => name.startsWith('_')));

function selectBody(m: XmlElement): string {
  const [body] = getChildNodes(m, 'body');
  if (!isText(body)) throw new TypeError(`Expected message body to be string, got ${typeof body}`);
  return getChildText(m, 'body') ?? '';
}

export const selectIsGroupChatEdited = (m: XmlElement): boolean =>
  Boolean(childIn(m, 'x', NamespaceType.GroupChatEdit));

export const selectIsChatEdited = (m: XmlElement): boolean =>
  Boolean(childIn(m, 'x', NamespaceType.ChatEdit));

function selectEmojiBlacklist(m: XmlElement): string[] | undefined {
  const list = childIn(m, 'x', NamespaceType.Emoji);
  return list && getChildTexts(list, 'id');
}

export function selectUpload(m: XmlElement | undefined): Message['upload'] {
  const image = getChild(childIn(m, 'x', NamespaceType.Upload), 'img');
  return image && {src: image._src, id: image._id, sensitive: image._sensitive};
}

export function selectReferences(m: XmlElement): Reference[] | null {
  if (!hasChildNode(m, 'reference')) return null;
  return children(m, 'reference')
    .filter(({_type}) => _type === 'mention')
    .map(({_begin = '', _end = '', _uri = ''}) => ({
      begin: Number.parseInt(_begin, 10),
      end: Number.parseInt(_end, 10),
      uri: _uri,
      mention: mentionOfUri(_uri),
    }));
}

export function parseMessage(
  {messageStanza, isGroupChat}: MessageStanzaArgs,
  context: ConverterContext,
): Message {
  const m = messageStanza.asJson;
  const body = selectBody(m);
  const currentUserId = getCurrentUserId(context);
  const sender = getJidNode(m._from);
  const to = isGroupChat ? sender : getJidNode(m._to ?? currentUserId);
  // Spread into the record, these two would double what a message costs.
  const {id, timestamp} = selectIdentity(m, context, isGroupChat ? sender : currentUserId);
  return {
    id,
    timestamp,
    clientId: m._id,
    channelId: isGroupChat || sender !== currentUserId ? sender : to,
    from: (isGroupChat && getOccupantUserId(m._from)) || sender,
    to,
    body,
    isEdited: selectIsGroupChatEdited(m) || selectIsChatEdited(m),
    references: selectReferences(m),
    emojiBlacklist: selectEmojiBlacklist(m),
    upload: selectUpload(m),
  };
}

/** The message inside a carbon copy, with the time of the copy if that has one. */
export function unwrapCarbon({asJson}: Stanza, kind: 'sent' | 'received'): Stanza | undefined {
  const inner = getChild(asJson, kind, 'forwarded', 'message');
  if (!inner) return undefined;
  const _stamp = getChild(asJson, 'data')?._timestamp ?? inner._stamp;
  return {nodeName: 'message', asJson: {...inner, _stamp}};
}

/** What the player has sent from another device. */
export function parseForwarded(
  {forwardedStanza}: {forwardedStanza: Stanza},
  context: ConverterContext,
) {
  const messageStanza = unwrapCarbon(forwardedStanza, 'sent');
  if (!messageStanza) throw new Error('A carbon copy holds no message');
  return parseMessage({messageStanza, isGroupChat: false}, context);
}

function channelOfNotice(
  {messageStanza, isGroupChat = true}: MessageStanzaArgs,
  messageId: string | undefined,
  {getState}: ConverterContext,
): string | undefined {
  if (isGroupChat) return getJidNode(messageStanza.asJson._from);
  return messageId ? selectMessageChannelId(getState(), {messageId}) : undefined;
}

export function parseDeletedMessage(notice: MessageStanzaArgs, context: ConverterContext) {
  const items = children(getChild(notice.messageStanza.asJson, 'x', 'deleted'), 'item');
  const messageIds = items.flatMap(({_id}) => _id ?? []);
  return {messageIds, channelId: channelOfNotice(notice, messageIds[0], context)};
}

export function parseEditedMessage(
  notice: MessageStanzaArgs,
  context: ConverterContext,
): MessageEdit {
  const m = notice.messageStanza.asJson;
  const {id} = selectIdentity(m, context);
  return {
    id,
    channelId: channelOfNotice(notice, id, context),
    body: selectBody(m),
    emojiBlacklist: selectEmojiBlacklist(m),
  };
}

function parseRoomEvent(m: XmlElement, context: ConverterContext): Message {
  const room = getJidNode(m._from);
  return {
    ...selectIdentity(m, context, room),
    channelId: room,
    from: room,
    to: room,
    body: selectBody(m),
    references: [],
    isEdited: false,
  };
}

export function parseJoinedMessage(
  {messageStanza: {asJson: m}}: MessageStanzaArgs,
  context: ConverterContext,
): Message {
  const userIds = children(getChild(m, 'x'), 'item').map(({_jid}) => getJidNode(_jid));
  return {...parseRoomEvent(m, context), eventType: EventMessageTypes.JOIN, userIds};
}

export function parseSubbedMessage(
  {messageStanza: {asJson: m}}: MessageStanzaArgs,
  context: ConverterContext,
): Message {
  const [productId, terms] = Object.entries(parseDataFragment(getChild(m, 'x')))[0] ?? [];
  const {gifter_id, period} = (terms ?? {}) as {gifter_id?: string; period?: string | number};
  return {
    ...parseRoomEvent(m, context),
    from: getJidNode(getChildText(getChild(m, 'x'), 'jid')),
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

/** The server's notice that somebody has mentioned the player in a room. */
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
  m: XmlElement,
  channelId: string,
  context: ConverterContext,
): Message => ({
  ...selectIdentity(m, context, channelId),
  channelId,
  from: getJidNode(m._from),
  to: channelId,
  body: selectBody(m),
  references: selectReferences(m),
});

export function parsePinned(
  {stanza: {asJson}}: {stanza: Stanza},
  context: ConverterContext,
): {message: Message; pin: Pin} {
  const m = getChild(asJson, 'query', 'message') ?? {};
  const message = parsePinnedMessage(m, getJidNode(asJson._from), context);
  return {message, pin: {isRead: false, messageId: message.id}};
}

export function parsePinnedHistory(
  {stanza: {asJson}}: {stanza: Stanza},
  context: ConverterContext,
) {
  const channelId = getJidNode(asJson._from);
  const read = new Set(children(asJson, 'read').map(({_id}) => _id));
  const messages = children(asJson, 'message').map(m => parsePinnedMessage(m, channelId, context));
  return {
    channelId,
    messages: Object.fromEntries(messages.map(message => [message.id, message])),
    pins: Object.fromEntries(messages.map(({id}) => [id, {messageId: id, isRead: read.has(id)}])),
  };
}

export function parseReactions({asJson}: Stanza): Reactions | null {
  const items = children(getChild(asJson, 'reactions'), 'item').filter(({_id}) => _id);
  if (items.length === 0) return null;
  return Object.fromEntries(
    items.map(item => [item._id, getChildTexts(item, 'jid').map(getJidNode)]),
  );
}
