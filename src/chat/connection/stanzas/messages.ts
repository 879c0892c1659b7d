import {getOccupantUserId} from '#/chat/state/addressing/jids';
import {
  isChatServer,
  isFromRoom,
  isOnRoomDomain,
  isOwnAccount,
  isOwnAccountOrDevice,
} from '#/chat/state/addressing/senders';
import {receiveMarkAsRead, refetchUnreadCounts} from '#/chat/state/counters/thunks';
import {messageDeleted, messageEdited} from '#/chat/state/messages/actions';
import {selectMessage} from '#/chat/state/messages/selectors';
import {receiveMention, receiveMessage} from '#/chat/state/messages/thunks';
import type {Message} from '#/chat/state/messages/types';
import {MessageTypes, NamespaceType} from '#/chat/state/namespaces';
import {receiveInvite} from '#/chat/state/rooms/actions';
import {reportLostRoom} from '#/chat/state/rooms/thunks';
import {receiveComposing} from '#/chat/state/typing/thunks';
import logger from '#/core/log/logger';
import {
  getChild,
  getChildElements,
  getChildNodes,
  getChildText,
  hasChildNode,
  type Stanza,
} from '../xml';
import {
  acceptOnlyFrom,
  type ConverterContext,
  type ConverterRule,
  getCurrentUserId,
  getJidNode,
  isFromUntrustedSender,
  isPlayerJid,
  makeConverter,
  type StanzaResult,
} from './conversion';
import {describeStanza, reportError, safeStringify} from './errorReports';
import {
  isTextNode,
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
import {
  isNotInRoomError,
  isRegistrationRequiredError,
  isRoomRequiredError,
  requireAuthentication,
  requireRoomMembership,
} from './requirements';

/**
 * Whether a message announces new members or subscribers of a room. Only the room itself and the
 * platform's bot can announce them. The same text from other senders is a normal message.
 */
const isRoomEvent = ({asJson: element}: Stanza, body: string, namespace: string): boolean =>
  element._type === MessageTypes.GROUP_CHAT &&
  element.body === body &&
  getChild(element, 'x')?._xmlns === namespace &&
  (isFromRoom(element._from) ||
    (isOnRoomDomain(element._from) && getOccupantUserId(element._from) === 'bot'));

/** Whether a room announces that a user has subscribed to a product. */
export const selectIsUserSubbed = (stanza: Stanza): boolean =>
  isRoomEvent(stanza, 'User subbed', NamespaceType.UserMetadata) &&
  getChildText(getChild(stanza.asJson, 'x'), 'reason') === 'subbed';

export const selectIsUsersJoined = (stanza: Stanza): boolean =>
  isRoomEvent(stanza, 'User(s) joined the room', NamespaceType.Announcements);

const isRoomMessage = (stanza: Stanza): boolean =>
  stanza.asJson._type === MessageTypes.GROUP_CHAT &&
  !selectIsUserSubbed(stanza) &&
  !selectIsUsersJoined(stanza);

const createChildTest = (name: string) => (stanza: Stanza) => hasChildNode(stanza.asJson, name);

function isDeletion({asJson}: Stanza): boolean {
  const extension = getChild(asJson, 'x');
  return extension?._xmlns === NamespaceType.Tmp && hasChildNode(extension, 'deleted');
}

/**
 * Whether a room has forwarded an invitation, or the answer that declines one. Such a stanza is
 * ignored, because its content comes from a player and could be forged.
 */
const isRelayedInvitation = ({asJson}: Stanza): boolean =>
  getChildElements(asJson, 'x').some(
    extension => hasChildNode(extension, 'invite') || hasChildNode(extension, 'decline'),
  );

/** Restricts a test to errors from the server or a room, because players could forge errors. */
const createServerErrorTest =
  (test: (stanza: Stanza) => unknown) =>
  (stanza: Stanza, context: ConverterContext): boolean =>
    Boolean(test(stanza)) &&
    !isFromUntrustedSender(stanza, context) &&
    !isRelayedInvitation(stanza);

/**
 * Adds a message to the store, unless it would replace another message with the same id. Otherwise,
 * players could overwrite messages on servers that let the sender choose the id.
 */
function receiveUnlessIdTaken(message: Message, {getState}: ConverterContext): StanzaResult {
  const storedMessage = selectMessage(getState(), {messageId: message.id});
  const isIdTaken =
    storedMessage &&
    // Only the author can replace a stored message. Notices about members or subscribers can't prove
    // who sent them, so they never replace one.
    (message.eventType ||
      storedMessage.from !== message.from ||
      storedMessage.channelId !== message.channelId);
  return isIdTaken ? null : receiveMessage(message);
}

/**
 * Creates a converter for messages with text. Ignores other messages, for example read receipts and
 * changes of a room's subject.
 */
const createTextReceiver =
  (isGroupChat: boolean) => (messageStanza: Stanza, context: ConverterContext) =>
    isTextNode(getChildNodes(messageStanza.asJson, 'body')[0])
      ? receiveUnlessIdTaken(parseMessage({messageStanza, isGroupChat}, context), context)
      : null;

/** Receives the "carbon copy" of a message that the player has sent from another device. */
function receiveOwnCarbon(forwardedStanza: Stanza, context: ConverterContext): StanzaResult {
  const forwardedMessage = unwrapCarbon(forwardedStanza, 'sent')?.asJson;
  const isOwn =
    forwardedMessage?._from &&
    isOwnAccountOrDevice(forwardedMessage._from, getCurrentUserId(context));
  if (!isOwn || !isPlayerJid(forwardedMessage._to) || !hasChildNode(forwardedMessage, 'body'))
    return null;
  return receiveMessage(parseForwarded({forwardedStanza}, context));
}

/** Receives the "carbon copy" of a message that another player has sent. */
function receiveCarbon(stanza: Stanza, context: ConverterContext): StanzaResult {
  const forwardedMessage = unwrapCarbon(stanza, 'received');
  return forwardedMessage ? converter(forwardedMessage, context) : null;
}

/** Creates a converter for the notice that messages were deleted. */
const createDeletionReceiver =
  (isGroupChat: boolean) => (messageStanza: Stanza, context: ConverterContext) =>
    messageDeleted(parseDeletedMessage({messageStanza, isGroupChat}, context));

/** Whether an edit comes from the author of a room's message or from the room itself. */
const canEditRoomMessage = (senderJid: string | undefined, {from: authorId}: Message): boolean =>
  isFromRoom(senderJid) || (isOnRoomDomain(senderJid) && getOccupantUserId(senderJid) === authorId);

/** Whether an edit comes from the author of a one-to-one message or from the server. */
const canEditDirectMessage = (
  senderJid: string | undefined,
  {from: authorId}: Message,
  context: ConverterContext,
): boolean =>
  isChatServer(senderJid) ||
  isOwnAccount(senderJid, getCurrentUserId(context)) ||
  (isPlayerJid(senderJid) && getJidNode(senderJid) === authorId);

/**
 * Creates a converter for edits. Ignores edits of messages that aren't in the store, and edits by
 * users who aren't allowed to change the message.
 */
const createEditReceiver =
  (isGroupChat: boolean) => (messageStanza: Stanza, context: ConverterContext) => {
    const edit = parseEditedMessage({messageStanza, isGroupChat}, context);
    const storedMessage = selectMessage(context.getState(), {messageId: edit.id});
    if (!storedMessage || storedMessage.channelId !== edit.channelId) return null;
    const {_from} = messageStanza.asJson;
    const isAllowed = isGroupChat
      ? canEditRoomMessage(_from, storedMessage)
      : canEditDirectMessage(_from, storedMessage, context);
    return isAllowed ? messageEdited(edit) : null;
  };

/**
 * Handles the notice that somebody has mentioned the player. If a player sent the notice, it could
 * be forged, so the unread counts are requested from the server instead.
 */
function receiveMentionNotice(stanza: Stanza, context: ConverterContext): StanzaResult {
  const mention = parseMention(stanza);
  return isFromUntrustedSender(stanza, context)
    ? refetchUnreadCounts(mention)
    : receiveMention(mention);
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
    test: createServerErrorTest(isRegistrationRequiredError),
    convert: ({asJson}) => requireAuthentication(asJson._id),
  },
  {
    type: 'ROOM_MEMBERSHIP_REQUIRED',
    test: createServerErrorTest(isRoomRequiredError),
    convert: ({asJson}) => requireRoomMembership(asJson._id),
  },
  {
    type: 'NOT_IN_ROOM',
    test: createServerErrorTest(
      stanza => isNotInRoomError(stanza) && isFromRoom(stanza.asJson._from),
    ),
    convert: ({asJson}) => reportLostRoom({channelId: getJidNode(asJson._from)}),
  },
  {
    type: 'ERROR',
    test: createServerErrorTest(
      ({asJson}) => hasChildNode(asJson, 'error') || asJson._type === 'error',
    ),
    convert: stanza =>
      reportError({
        errorType: 'MESSAGE_ERROR',
        data: safeStringify(stanza),
        message: 'Error in messageToActions',
      }),
  },
  {
    type: 'READ',
    test: createChildTest('read'),
    convert: acceptOnlyFrom(isOwnAccountOrDevice, stanza =>
      receiveMarkAsRead(parseReadMessage(stanza)),
    ),
  },
  {
    type: 'INVITE',
    test: ({asJson}) => hasChildNode(getChild(asJson, 'x'), 'invite'),
    convert: acceptOnlyFrom(isFromRoom, stanza => receiveInvite(parseInvite(stanza))),
  },
  {type: 'RELAYED', test: isRelayedInvitation},
  {
    type: 'COMPOSING_GROUP_CHAT',
    test: stanza => hasChildNode(stanza.asJson, 'composing') && isRoomMessage(stanza),
    convert: acceptOnlyFrom(isOnRoomDomain, ({asJson: {_from}}) =>
      receiveComposing({channelId: getJidNode(_from), from: getJidNode(getOccupantUserId(_from))}),
    ),
  },
  {
    type: 'COMPOSING_CHAT',
    test: createChildTest('composing'),
    convert: acceptOnlyFrom(isPlayerJid, ({asJson: {_from}}) =>
      receiveComposing({channelId: getJidNode(_from), from: getJidNode(_from)}),
    ),
  },
  {
    type: 'MENTION',
    test: createChildTest('mention'),
    convert: receiveMentionNotice,
  },
  {
    type: 'EMPTY_BODY',
    test: createServerErrorTest(({asJson}) => {
      const body = getChild(asJson, 'result', 'forwarded', 'message')?.body;
      return body !== undefined && !isTextNode(body);
    }),
    convert: stanza =>
      reportError({
        errorType: 'MESSAGE_ERROR_EMPTY_BODY',
        data: stanza,
        message: 'Empty Body error in messageToActions',
      }),
  },
  {
    type: 'CURRENT_USER',
    test: createChildTest('sent'),
    convert: acceptOnlyFrom(isOwnAccount, receiveOwnCarbon),
  },
  {
    type: 'RECEIVED_CARBON',
    test: ({asJson}) => hasChildNode(getChild(asJson, 'received'), 'forwarded'),
    convert: acceptOnlyFrom(isOwnAccount, receiveCarbon),
  },
  {
    type: 'CHAT_MESSAGE_DELETED',
    test: stanza => isDeletion(stanza) && isChatServer(stanza.asJson._from),
    convert: createDeletionReceiver(false),
  },
  {
    type: 'GROUP_CHAT_MESSAGE_DELETED',
    test: isDeletion,
    convert: acceptOnlyFrom(isFromRoom, createDeletionReceiver(true)),
  },
  {
    type: 'GROUP_CHAT_MESSAGE_EDITED',
    test: ({asJson}) => selectIsGroupChatEdited(asJson),
    convert: createEditReceiver(true),
  },
  {
    type: 'CHAT_MESSAGE_EDITED',
    test: ({asJson}) => selectIsChatEdited(asJson),
    convert: createEditReceiver(false),
  },
  {
    type: 'GROUP_CHAT',
    test: isRoomMessage,
    convert: acceptOnlyFrom(isOnRoomDomain, createTextReceiver(true)),
  },
  {
    type: 'CHAT',
    test: ({asJson}) => asJson._type === MessageTypes.CHAT,
    convert: acceptOnlyFrom(isPlayerJid, createTextReceiver(false)),
  },
  {
    type: 'USER_SUBSCRIBED',
    test: selectIsUserSubbed,
    convert: (messageStanza, context) =>
      receiveUnlessIdTaken(parseSubbedMessage({messageStanza}, context), context),
  },
  {
    type: 'USERS_JOINED',
    test: selectIsUsersJoined,
    convert: (messageStanza, context) =>
      receiveUnlessIdTaken(parseJoinedMessage({messageStanza}, context), context),
  },
  {type: 'IGNORED', test: isFromUntrustedSender},
];

export const {typeIdentifier, converter} = makeConverter('message', RULES, stanza =>
  logger.error(`unidentified message ${describeStanza(stanza)}`),
);
