import {occupantId} from '#/chat/state/addressing/jids';
import {
  isChatServer,
  isOnRoomDomain,
  isOwnAccount,
  isOwnBareJid,
  isRoomItself,
} from '#/chat/state/addressing/senders';
import {receiveMarkAsRead, recount} from '#/chat/state/counters/commands';
import {messageDeleted, messageEdited} from '#/chat/state/messages/actions';
import {receiveMention, receiveMessage} from '#/chat/state/messages/commands';
import {selectMessage} from '#/chat/state/messages/selectors';
import type {Message} from '#/chat/state/messages/types';
import {MessageTypes, NamespaceType} from '#/chat/state/namespaces';
import {receiveInvite} from '#/chat/state/rooms/actions';
import {noteLostRoom} from '#/chat/state/rooms/commands';
import {receiveComposing} from '#/chat/state/typing/commands';
import logger from '#/core/log/logger';
import {child, children, has, nodes, type Stanza, textOf} from '../xml';
import {
  type Context,
  currentUserIdIn,
  isOfPerson,
  isPlayer,
  makeConverter,
  nodeOf,
  type Outcome,
  onlyFrom,
  type Rule,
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
  child(m, 'x')?._xmlns === namespace &&
  (isRoomItself(m._from) || (isOnRoomDomain(m._from) && occupantId(m._from) === 'bot'));

export const selectIsUserSubbed = (stanza: Stanza): boolean =>
  isRoomEvent(stanza, 'User subbed', NamespaceType.UserMetadata) &&
  textOf(child(stanza.asJson, 'x'), 'reason') === 'subbed';

export const selectIsUsersJoined = (stanza: Stanza): boolean =>
  isRoomEvent(stanza, 'User(s) joined the room', NamespaceType.Announcements);

const isRoomMessage = (stanza: Stanza): boolean =>
  stanza.asJson._type === MessageTypes.GROUP_CHAT &&
  !selectIsUserSubbed(stanza) &&
  !selectIsUsersJoined(stanza);

const hasChild = (name: string) => (stanza: Stanza) => has(stanza.asJson, name);

function isDeletion({asJson}: Stanza): boolean {
  const x = child(asJson, 'x');
  return x?._xmlns === NamespaceType.Tmp && has(x, 'deleted');
}

/** A room passes these on in its own name, with whatever else somebody outside has put in. */
const isRelayed = ({asJson}: Stanza): boolean =>
  children(asJson, 'x').some(x => has(x, 'invite') || has(x, 'decline'));

/** The server's word that something has failed; in what others send or have passed on, a claim. */
const isRefusal =
  (test: (stanza: Stanza) => unknown) =>
  (stanza: Stanza, context: Context): boolean =>
    Boolean(test(stanza)) && !isOfPerson(stanza, context) && !isRelayed(stanza);

/** Where a server lets senders choose ids, nobody may take that of another's message. */
function receive(message: Message, {getState}: Context): Outcome {
  const stored = selectMessage(getState(), {messageId: message.id});
  const isTaken =
    stored &&
    // Of an event the author is only a claim.
    (message.eventType || stored.from !== message.from || stored.channelId !== message.channelId);
  return isTaken ? null : receiveMessage(message);
}

/** Subjects, receipts and other states of a chat come as messages too. */
const receiveText = (isGroupChat: boolean) => (messageStanza: Stanza, context: Context) =>
  isText(nodes(messageStanza.asJson, 'body')[0])
    ? receive(parseMessage({messageStanza, isGroupChat}, context), context)
    : null;

function receiveOwnCarbon(forwardedStanza: Stanza, context: Context): Outcome {
  const inner = unwrapCarbon(forwardedStanza, 'sent')?.asJson;
  const isOwn = inner?._from && isOwnAccount(inner._from, currentUserIdIn(context));
  if (!isOwn || !isPlayer(inner._to) || !has(inner, 'body')) return null;
  return receiveMessage(parseForwarded({forwardedStanza}, context));
}

function receiveCarbon(stanza: Stanza, context: Context): Outcome {
  const inner = unwrapCarbon(stanza, 'received');
  return inner ? converter(inner, context) : null;
}

/** The channel's own keeper deletes: a room its messages, the chat server those between players. */
const receiveDeletion = (isGroupChat: boolean) => (messageStanza: Stanza, context: Context) =>
  messageDeleted(parseDeletedMessage({messageStanza, isGroupChat}, context));

const receiveEdit = (isGroupChat: boolean) => (messageStanza: Stanza, context: Context) => {
  const edit = parseEditedMessage({messageStanza, isGroupChat}, context);
  const stored = selectMessage(context.getState(), {messageId: edit.id});
  if (!stored || stored.channelId !== edit.channelId) return null;
  const {_from} = messageStanza.asJson;
  const isAllowed = isGroupChat
    ? isRoomItself(_from) || (isOnRoomDomain(_from) && occupantId(_from) === stored.from)
    : isChatServer(_from) ||
      isOwnBareJid(_from, currentUserIdIn(context)) ||
      (isPlayer(_from) && nodeOf(_from) === stored.from);
  return isAllowed ? messageEdited(edit) : null;
};

/** Any device can send such a notice: whether it is true, only the server's counters tell. */
function receiveMentionNotice(stanza: Stanza, context: Context): Outcome {
  const mention = parseMention(stanza);
  return isOfPerson(stanza, context) ? recount(mention) : receiveMention(mention);
}

const RULES: Rule[] = [
  {
    type: 'CHAT_SELF_COMPOSING',
    test: ({asJson}) =>
      asJson._xmlns === NamespaceType.Client &&
      has(child(asJson, 'sent', 'forwarded', 'message'), 'composing'),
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
    test: isRefusal(stanza => isNotInRoomError(stanza) && isRoomItself(stanza.asJson._from)),
    convert: ({asJson}) => noteLostRoom({channelId: nodeOf(asJson._from)}),
  },
  {
    type: 'ERROR',
    test: isRefusal(({asJson}) => has(asJson, 'error') || asJson._type === 'error'),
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
    test: ({asJson}) => has(child(asJson, 'x'), 'invite'),
    convert: onlyFrom(isRoomItself, stanza => receiveInvite(parseInvite(stanza))),
  },
  {type: 'RELAYED', test: isRelayed},
  {
    type: 'COMPOSING_GROUP_CHAT',
    test: stanza => has(stanza.asJson, 'composing') && isRoomMessage(stanza),
    convert: onlyFrom(isOnRoomDomain, ({asJson: {_from}}) =>
      receiveComposing({channelId: nodeOf(_from), from: nodeOf(occupantId(_from))}),
    ),
  },
  {
    type: 'COMPOSING_CHAT',
    test: hasChild('composing'),
    convert: onlyFrom(isPlayer, ({asJson: {_from}}) =>
      receiveComposing({channelId: nodeOf(_from), from: nodeOf(_from)}),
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
      const body = child(asJson, 'result', 'forwarded', 'message')?.body;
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
    test: ({asJson}) => has(child(asJson, 'received'), 'forwarded'),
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
    convert: onlyFrom(isRoomItself, receiveDeletion(true)),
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
    convert: onlyFrom(isPlayer, receiveText(false)),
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
  {type: 'IGNORED', test: isOfPerson},
];

export const {typeIdentifier, converter} = makeConverter('message', RULES, stanza =>
  logger.error(`unidentified message ${describeStanza(stanza)}`),
);
