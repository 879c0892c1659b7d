import {getOccupantUserId} from '#/chat/state/addressing/jids';
import {
  isChatServer,
  isFromRoom,
  isOnRoomDomain,
  isOwnAccount,
  isOwnBareJid,
} from '#/chat/state/addressing/senders';
import {receiveMarkAsRead, refetchUnreadCounts} from '#/chat/state/counters/thunks';
import {messageDeleted, messageEdited} from '#/chat/state/messages/actions';
import {selectMessage} from '#/chat/state/messages/selectors';
import {receiveMention, receiveMessage} from '#/chat/state/messages/thunks';
import type {Message} from '#/chat/state/messages/types';
import {MessageTypes, NamespaceType} from '#/chat/state/namespaces';
import {receiveInvite} from '#/chat/state/rooms/actions';
import {noteLostRoom} from '#/chat/state/rooms/thunks';
import {receiveComposing} from '#/chat/state/typing/thunks';
import logger from '#/core/log/logger';
import {children, getChild, getChildNodes, getChildText, hasChildNode, type Stanza} from '../xml';
import {
  type ConverterContext,
  type ConverterRule,
  getCurrentUserId,
  getJidNode,
  isFromPerson,
  isPlayerJid,
  makeConverter,
  onlyFrom,
  type StanzaResult,
} from './conversion';
import {
  isNotInRoomError,
  isRegistrationRequiredError,
  isRoomRequiredError,
  requireAuthentication,
  requireRoomMembership,
} from './demands';
import {
  isText,
  parseDeletedMessage,
  parseEditedMessage,
  parseForwarded,
  parseInvite,
  parseJoinedMessage,
  parseMention,
  parseMessage,
  parseReadMessage,
  parseSubbedMessage,
  selectIsChatEdited,
  selectIsGroupChatEdited,
  unwrapCarbon,
} from './messageParsers';
import {describeStanza, reportError, safeStringify} from './reports';

/**
 * Only the room tells of its members, by itself or through the platform's bot among them. From
 * anybody else it is a text like any other.
 */
const isRoomEvent = ({asJson: m}: Stanza, body: string, namespace: string): boolean =>
  m._type === MessageTypes.GROUP_CHAT &&
  m.body === body &&
  getChild(m, 'x')?._xmlns === namespace &&
  (isFromRoom(m._from) || (isOnRoomDomain(m._from) && getOccupantUserId(m._from) === 'bot'));

export const selectIsUserSubbed = (stanza: Stanza): boolean =>
  isRoomEvent(stanza, 'User subbed', NamespaceType.UserMetadata) &&
  getChildText(getChild(stanza.asJson, 'x'), 'reason') === 'subbed';

export const selectIsUsersJoined = (stanza: Stanza): boolean =>
  isRoomEvent(stanza, 'User(s) joined the room', NamespaceType.Announcements);

const isRoomMessage = (stanza: Stanza): boolean =>
  stanza.asJson._type === MessageTypes.GROUP_CHAT &&
  !selectIsUserSubbed(stanza) &&
  !selectIsUsersJoined(stanza);

const hasChild = (name: string) => (stanza: Stanza) => hasChildNode(stanza.asJson, name);

function isDeletion({asJson}: Stanza): boolean {
  const x = getChild(asJson, 'x');
  return x?._xmlns === NamespaceType.Tmp && hasChildNode(x, 'deleted');
}

/** A room passes these on in its own name, with whatever else somebody outside has put in. */
const isRelayed = ({asJson}: Stanza): boolean =>
  children(asJson, 'x').some(x => hasChildNode(x, 'invite') || hasChildNode(x, 'decline'));

/** The server's word that something has failed; in what others send or have passed on, a claim. */
const isRefusal =
  (test: (stanza: Stanza) => unknown) =>
  (stanza: Stanza, context: ConverterContext): boolean =>
    Boolean(test(stanza)) && !isFromPerson(stanza, context) && !isRelayed(stanza);

/** Where a server lets senders choose ids, nobody may take that of another's message. */
function receive(message: Message, {getState}: ConverterContext): StanzaResult {
  const stored = selectMessage(getState(), {messageId: message.id});
  const isTaken =
    stored &&
    // Of an event the author is only a claim.
    (message.eventType || stored.from !== message.from || stored.channelId !== message.channelId);
  return isTaken ? null : receiveMessage(message);
}

/** Subjects, receipts and other states of a chat come as messages too. */
const receiveText = (isGroupChat: boolean) => (messageStanza: Stanza, context: ConverterContext) =>
  isText(getChildNodes(messageStanza.asJson, 'body')[0])
    ? receive(parseMessage({messageStanza, isGroupChat}, context), context)
    : null;

function receiveOwnCarbon(forwardedStanza: Stanza, context: ConverterContext): StanzaResult {
  const inner = unwrapCarbon(forwardedStanza, 'sent')?.asJson;
  const isOwn = inner?._from && isOwnAccount(inner._from, getCurrentUserId(context));
  if (!isOwn || !isPlayerJid(inner._to) || !hasChildNode(inner, 'body')) return null;
  return receiveMessage(parseForwarded({forwardedStanza}, context));
}

function receiveCarbon(stanza: Stanza, context: ConverterContext): StanzaResult {
  const inner = unwrapCarbon(stanza, 'received');
  return inner ? converter(inner, context) : null;
}

/** The channel's own keeper deletes: a room its messages, the chat server those between players. */
const receiveDeletion =
  (isGroupChat: boolean) => (messageStanza: Stanza, context: ConverterContext) =>
    messageDeleted(parseDeletedMessage({messageStanza, isGroupChat}, context));

const receiveEdit =
  (isGroupChat: boolean) => (messageStanza: Stanza, context: ConverterContext) => {
    const edit = parseEditedMessage({messageStanza, isGroupChat}, context);
    const stored = selectMessage(context.getState(), {messageId: edit.id});
    if (!stored || stored.channelId !== edit.channelId) return null;
    const {_from} = messageStanza.asJson;
    const isAllowed = isGroupChat
      ? isFromRoom(_from) || (isOnRoomDomain(_from) && getOccupantUserId(_from) === stored.from)
      : isChatServer(_from) ||
        isOwnBareJid(_from, getCurrentUserId(context)) ||
        (isPlayerJid(_from) && getJidNode(_from) === stored.from);
    return isAllowed ? messageEdited(edit) : null;
  };

/** Any device can send such a notice: whether it is true, only the server's counters tell. */
function receiveMentionNotice(stanza: Stanza, context: ConverterContext): StanzaResult {
  const mention = parseMention(stanza);
  return isFromPerson(stanza, context) ? refetchUnreadCounts(mention) : receiveMention(mention);
}

const RULES: ConverterRule[] = [
  {
    type: 'CHAT_SELF_COMPOSING',
    test: ({asJson}) =>
      asJson._xmlns === NamespaceType.Client &&
      hasChildNode(getChild(asJson, 'sent', 'forwarded', 'message'), 'composing'),
  },
  {
    type: 'VERIFICATION_REQUIRED',
    test: isRefusal(isRegistrationRequiredError),
    convert: ({asJson}) => requireAuthentication(asJson._id),
  },
  {
    type: 'ROOM_MEMBERSHIP_REQUIRED',
    test: isRefusal(isRoomRequiredError),
    convert: ({asJson}) => requireRoomMembership(asJson._id),
  },
  {
    type: 'NOT_IN_ROOM',
    test: isRefusal(stanza => isNotInRoomError(stanza) && isFromRoom(stanza.asJson._from)),
    convert: ({asJson}) => noteLostRoom({channelId: getJidNode(asJson._from)}),
  },
  {
    type: 'ERROR',
    test: isRefusal(({asJson}) => hasChildNode(asJson, 'error') || asJson._type === 'error'),
    convert: stanza =>
      reportError({
        errorType: 'MESSAGE_ERROR',
        data: safeStringify(stanza),
        message: 'Error in messageToActions',
      }),
  },
  {
    type: 'READ',
    test: hasChild('read'),
    convert: onlyFrom(isOwnAccount, stanza => receiveMarkAsRead(parseReadMessage(stanza))),
  },
  {
    type: 'INVITE',
    test: ({asJson}) => hasChildNode(getChild(asJson, 'x'), 'invite'),
    convert: onlyFrom(isFromRoom, stanza => receiveInvite(parseInvite(stanza))),
  },
  {type: 'RELAYED', test: isRelayed},
  {
    type: 'COMPOSING_GROUP_CHAT',
    test: stanza => hasChildNode(stanza.asJson, 'composing') && isRoomMessage(stanza),
    convert: onlyFrom(isOnRoomDomain, ({asJson: {_from}}) =>
      receiveComposing({channelId: getJidNode(_from), from: getJidNode(getOccupantUserId(_from))}),
    ),
  },
  {
    type: 'COMPOSING_CHAT',
    test: hasChild('composing'),
    convert: onlyFrom(isPlayerJid, ({asJson: {_from}}) =>
      receiveComposing({channelId: getJidNode(_from), from: getJidNode(_from)}),
    ),
  },
  {
    type: 'MENTION',
    test: hasChild('mention'),
    convert: receiveMentionNotice,
  },
  {
    type: 'EMPTY_BODY',
    test: isRefusal(({asJson}) => {
      const body = getChild(asJson, 'result', 'forwarded', 'message')?.body;
      return body !== undefined && !isText(body);
    }),
    convert: stanza =>
      reportError({
        errorType: 'MESSAGE_ERROR_EMPTY_BODY',
        data: stanza,
        message: 'Empty Body error in messageToActions',
      }),
  },
  {type: 'CURRENT_USER', test: hasChild('sent'), convert: onlyFrom(isOwnBareJid, receiveOwnCarbon)},
  {
    type: 'RECEIVED_CARBON',
    test: ({asJson}) => hasChildNode(getChild(asJson, 'received'), 'forwarded'),
    convert: onlyFrom(isOwnBareJid, receiveCarbon),
  },
  {
    type: 'CHAT_MESSAGE_DELETED',
    test: stanza => isDeletion(stanza) && isChatServer(stanza.asJson._from),
    convert: receiveDeletion(false),
  },
  {
    type: 'GROUP_CHAT_MESSAGE_DELETED',
    test: isDeletion,
    convert: onlyFrom(isFromRoom, receiveDeletion(true)),
  },
  {
    type: 'GROUP_CHAT_MESSAGE_EDITED',
    test: ({asJson}) => selectIsGroupChatEdited(asJson),
    convert: receiveEdit(true),
  },
  {
    type: 'CHAT_MESSAGE_EDITED',
    test: ({asJson}) => selectIsChatEdited(asJson),
    convert: receiveEdit(false),
  },
  {type: 'GROUP_CHAT', test: isRoomMessage, convert: onlyFrom(isOnRoomDomain, receiveText(true))},
  {
    type: 'CHAT',
    test: ({asJson}) => asJson._type === MessageTypes.CHAT,
    convert: onlyFrom(isPlayerJid, receiveText(false)),
  },
  {
    type: 'USER_SUBSCRIBED',
    test: selectIsUserSubbed,
    convert: (messageStanza, context) =>
      receive(parseSubbedMessage({messageStanza}, context), context),
  },
  {
    type: 'USERS_JOINED',
    test: selectIsUsersJoined,
    convert: (messageStanza, context) =>
      receive(parseJoinedMessage({messageStanza}, context), context),
  },
  {type: 'IGNORED', test: isFromPerson},
];

export const {typeIdentifier, converter} = makeConverter('message', RULES, stanza =>
  logger.error(`unidentified message ${describeStanza(stanza)}`),
);
