import {getJidNodeChannelType} from '#/chat/state/addressing/channelIds';
import {isRoomType} from '#/chat/state/addressing/channelTypes';
import {isAccountOrServer, isFromRoom} from '#/chat/state/addressing/senders';
import {entityBlockedAction, setConversationList} from '#/chat/state/channels/actions';
import {receiveConversationList} from '#/chat/state/channels/thunks';
import {
  archiveConversationTracker,
  setConversationListTracker,
} from '#/chat/state/channels/trackers';
import {receiveCounters} from '#/chat/state/counters/thunks';
import {pageTooLong} from '#/chat/state/history/actions';
import {receiveHistoryMessages} from '#/chat/state/history/thunks';
import {selectMessageChannelId} from '#/chat/state/messages/selectors';
import {sendMessageTracker} from '#/chat/state/messages/tracker';
import {IqType, NamespaceType, NodeName} from '#/chat/state/namespaces';
import {addReaction, pinned, removeReaction, unpinned} from '#/chat/state/operations/actions';
import * as operations from '#/chat/state/operations/trackers';
import {productMembershipsUpdated} from '#/chat/state/products/actions';
import {wasRequested} from '#/chat/state/requests/makeIqTracker';
import {handleUserMuted, handleUserUnmuted} from '#/chat/state/rooms/actions';
import {updateSubscriptionTracker} from '#/chat/state/rooms/trackers';
import {stanza as stanzaText, xmlAttribute} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {getChild, hasChildNode, type Stanza} from '../xml';
import {
  type ConverterContext,
  type ConverterRule,
  getCurrentUserId,
  getJidNode,
  isFromPerson,
  isOfServer,
  isPlayerJid,
  makeConverter,
  onlyFrom,
  type StanzaResult,
} from './conversion';
import * as parse from './iqParsers';
import {describeStanza, reportError} from './reports';

const {queryOf} = parse;

const isQuery = (namespace: string, content?: string) => (stanza: Stanza) =>
  queryOf(stanza)?._xmlns === namespace && (!content || hasChildNode(queryOf(stanza), content));

const isConversationList = (type: string) => (stanza: Stanza) =>
  stanza.asJson._type === type && isQuery(NamespaceType.ModPrivate)(stanza);

const isError = ({asJson}: Stanza) => hasChildNode(asJson, 'error');

function isFriendPush(stanza: Stanza, ...subscriptions: string[]): boolean {
  const item = isQuery(NamespaceType.Roster)(stanza)
    ? getChild(queryOf(stanza), 'item')
    : undefined;
  const isOfFriend = stanza.asJson._type === IqType.Set && item?.group === 'Friends';
  return isOfFriend && subscriptions.includes(item._subscription ?? '');
}

const isBlockPush =
  (name: 'block' | 'unblock') =>
  ({asJson}: Stanza) =>
    asJson._xmlns === NamespaceType.Client &&
    asJson._type === IqType.Set &&
    getChild(asJson, name)?._xmlns === NamespaceType.Blocking;

/** The id of a query is known to nobody but whom it was sent to, so its answer needs no sender. */
const success = <Request>(
  type: string,
  tracker: parse.Tracked<Request>,
  convert: (answer: {request: Request}, stanza: Stanza, context: ConverterContext) => StanzaResult,
): ConverterRule => ({
  type,
  test: (stanza, context) => !isError(stanza) && parse.findRequest(tracker, stanza, context),
  convert: (stanza, context) =>
    convert(parse.parseSuccess(tracker)(stanza, context), stanza, context),
});

type Settled<Request, Name extends string> = parse.Tracked<Request> & {
  actions: Record<Name, (answer: {request: NoInfer<Request>; status?: string}) => StanzaResult>;
};

/** One that tells nothing but that it went through. */
const plainSuccess = <Request>(type: string, tracker: Settled<Request, 'success'>): ConverterRule =>
  success(type, tracker, answer => tracker.actions.success(answer));

const failure = <Request>(type: string, tracker: Settled<Request, 'failure'>): ConverterRule => ({
  type,
  test: (stanza, context) => isError(stanza) && parse.findRequest(tracker, stanza, context),
  convert: (stanza, context) =>
    tracker.actions.failure(parse.parseFailure(tracker)(stanza, context)),
});

/** Whatever code a refusal has: without one, it counts as the server's own. */
const pinFailure = (type: string, tracker: typeof operations.pinTracker): ConverterRule => ({
  ...failure(type, tracker),
  convert: (iq, context) => tracker.actions.failure(parse.parseSuccess(tracker)(iq, context)),
});

const pinUpdate = (type: string, tracker: typeof operations.pinTracker): ConverterRule =>
  success(type, tracker, ({request}) =>
    tracker.actions.success({...parse.parsePinUpdate(request), request}),
  );

/** A room tells of its own messages; the server or the other player of those between two. */
const reaction = (create: typeof addReaction | typeof removeReaction): ConverterRule['convert'] =>
  function convert(stanza, context) {
    const {_from} = stanza.asJson;
    const notice = parse.parseMessageReaction(stanza);
    const channelId = selectMessageChannelId(context.getState(), notice);
    const isAllowed =
      isAccountOrServer(_from, getCurrentUserId(context)) ||
      (isFromRoom(_from) && (!channelId || channelId === getJidNode(_from))) ||
      (isPlayerJid(_from) && channelId === getJidNode(_from) && channelId === notice.userId);
    return isAllowed ? create(notice) : null;
  };

/** A page is placed by its query, whoever it says that it is from. */
function history(type: string, isGroupChat: boolean): ConverterRule {
  return {
    type,
    test(stanza, context) {
      if (!hasChildNode(stanza.asJson, 'fin')) return false;
      const channelId = parse.selectHistoryChannelId(stanza, context) ?? stanza.asJson._from ?? '';
      return isRoomType(getJidNodeChannelType(channelId)) === isGroupChat;
    },
    convert(stanza, context) {
      const page = parse.parseHistory(stanza, isGroupChat, context);
      return page ? receiveHistoryMessages(page) : null;
    },
  };
}

const isPing = ({asJson}: Stanza) => asJson._type === IqType.Get && hasChildNode(asJson, 'ping');

/** A server ends a stream that leaves its ping unanswered. */
const answerPing =
  ({asJson: {_id, _from}}: Stanza): StanzaResult =>
  (_dispatch, _getState, {chatConnection}) =>
    chatConnection.enqueue('sendIQ', [
      stanzaText`<iq type='result' id='${_id}'${xmlAttribute('to', _from)} xmlns='${NamespaceType.Client}'/>`,
    ]);

/** Failures that somebody waits for come before the general error, pushes before successes. */
const RULES: ConverterRule[] = [
  {
    type: 'TOO_LONG',
    test: ({isCut}) => isCut,
    convert: iq => pageTooLong({queryId: iq.asJson._id ?? '', oldest: parse.selectOldest(iq)}),
  },
  plainSuccess('SET_CONVERSATION_LIST_SUCCESS', setConversationListTracker),
  failure('SET_CONVERSATION_LIST_FAILURE', setConversationListTracker),
  pinFailure('PIN_FAILURE', operations.pinTracker),
  failure('READ_PIN_FAILURE', operations.readPinsTracker),
  pinFailure('UNPIN_FAILURE', operations.unpinTracker),
  failure('DELETE_FAILURE', operations.deleteTracker),
  failure('EDIT_FAILURE', operations.editTracker),
  failure('MUTE_USER_FAILURE', operations.muteUserTracker),
  failure('UNMUTE_USER_FAILURE', operations.unmuteUserTracker),
  failure('GET_PINNED_MESSAGES_FAILURE', operations.getPinnedMessagesTracker),
  failure('REACTION_FAILURE', operations.reactionTracker),
  failure('ARCHIVE_CONVERSATION_FAILURE', archiveConversationTracker),
  failure('UPDATED_SUBSCRIPTION_FAILURE', updateSubscriptionTracker),
  // It counts as failed since its time was up.
  {type: 'LATE_REFUSAL', test: stanza => isError(stanza) && wasRequested(stanza.asJson._id)},
  {
    type: 'ERROR',
    test: (stanza, context) => isError(stanza) && !isFromPerson(stanza, context),
    convert: data => reportError({errorType: 'IQ_ERROR', data, message: 'Error in iqToActions'}),
  },
  {
    type: 'GET_CONVERSATION_LIST',
    test: isConversationList(IqType.Result),
    convert: onlyFrom(isAccountOrServer, iq =>
      receiveConversationList(parse.parseConversationList(iq)),
    ),
  },
  {
    type: 'SET_CONVERSATION_LIST_COPY',
    test: isConversationList(IqType.Set),
    convert: onlyFrom(isAccountOrServer, iq =>
      setConversationList(parse.parseConversationList(iq)),
    ),
  },
  {
    type: 'PINNED',
    test: isQuery(NamespaceType.Pin, 'message'),
    convert: onlyFrom(isFromRoom, (iq, context) => pinned(parse.parsePinned(iq, context))),
  },
  {
    type: 'USER_MUTED',
    test: isQuery(NamespaceType.MuteUser, 'muted'),
    convert: onlyFrom(isFromRoom, iq => handleUserMuted(parse.parseUserMuted(iq))),
  },
  {
    type: 'USER_UNMUTED',
    test: isQuery(NamespaceType.MuteUser, 'unmuted'),
    convert: onlyFrom(isFromRoom, iq => handleUserUnmuted(parse.parseUserUnmuted(iq))),
  },
  {
    type: 'UNPINNED',
    test: isQuery(NamespaceType.Pin, 'unpinned'),
    convert: onlyFrom(isFromRoom, iq => unpinned(parse.parseUnpinned(iq))),
  },
  {
    type: 'COUNTERS',
    test: isQuery(NamespaceType.Counters),
    convert: onlyFrom(isAccountOrServer, iq => receiveCounters(parse.parseCounters(iq))),
  },
  {
    type: 'ADD_MESSAGE_REACTION',
    test: isQuery(NamespaceType.Reactions, 'add'),
    convert: reaction(addReaction),
  },
  {
    type: 'REMOVE_MESSAGE_REACTION',
    test: isQuery(NamespaceType.Reactions, 'remove'),
    convert: reaction(removeReaction),
  },
  success(
    'GET_PINNED_MESSAGES_SUCCESS',
    operations.getPinnedMessagesTracker,
    (answer, iq, context) =>
      operations.getPinnedMessagesTracker.actions.success({
        ...answer,
        ...parse.parsePinnedMessages(iq, context),
      }),
  ),
  pinUpdate('PIN_SUCCESS', operations.pinTracker),
  {
    type: 'CHAT_SEND_MESSAGE_SUCCESS',
    test: iq => getChild(queryOf(iq), 'message')?._mam_id,
    // The receiver knows a message's id too. One that was sent twice is confirmed twice.
    convert: onlyFrom(isOfServer, (iq, context) => {
      const confirmation = parse.parseChatSendMessageSuccess(iq, context);
      return confirmation ? sendMessageTracker.actions.success(confirmation) : null;
    }),
  },
  success('READ_PIN_SUCCESS', operations.readPinsTracker, ({request}, _iq, context) =>
    operations.readPinsTracker.actions.success({...parse.parseReadPins(request, context), request}),
  ),
  pinUpdate('UNPIN_SUCCESS', operations.unpinTracker),
  history('CHAT_HISTORY', false),
  plainSuccess('DELETE_SUCCESS', operations.deleteTracker),
  plainSuccess('EDIT_SUCCESS', operations.editTracker),
  plainSuccess('MUTE_USER_SUCCESS', operations.muteUserTracker),
  plainSuccess('UNMUTE_USER_SUCCESS', operations.unmuteUserTracker),
  history('GROUP_CHAT_HISTORY', true),
  {type: 'PING', test: isPing, convert: onlyFrom(isAccountOrServer, answerPing)},
  {type: 'PING_RESULT', test: ({asJson}) => asJson._id?.endsWith(':ping')},
  success('UPDATED_SUBSCRIPTION_SUCCESS', updateSubscriptionTracker, ({request}) =>
    updateSubscriptionTracker.actions.success({
      entities: {subscriptions: {[request.channelId]: 'ALL'}},
      request,
    }),
  ),
  {
    type: 'CURRENT_USER_META_UPDATE',
    test: isQuery(NamespaceType.UserMetadata),
    convert: onlyFrom(isAccountOrServer, iq =>
      productMembershipsUpdated(parse.parseCurrentUserMetaUpdate(iq)),
    ),
  },
  {type: 'CARBON_COPY_ACK', test: ({asJson}) => asJson._id === NamespaceType.EnableCarbon},
  plainSuccess('REACTION_SUCCESS', operations.reactionTracker),
  plainSuccess('ARCHIVE_CONVERSATION_SUCCESS', archiveConversationTracker),
  {
    type: 'ARCHIVED_COPY',
    test: isQuery(NamespaceType.Archive, 'archived'),
    convert: onlyFrom(isAccountOrServer, iq => {
      const channelId = parse.parseArchivedStanza('archived')(iq);
      return channelId ? archiveConversationTracker.actions.success({request: {channelId}}) : null;
    }),
  },
  {type: 'IQ_DELETE_FRIEND_SUCCESS', test: iq => isFriendPush(iq, 'remove')},
  {
    type: 'ENTITY_BLOCKED',
    test: isBlockPush('block'),
    convert: onlyFrom(isAccountOrServer, iq =>
      entityBlockedAction(parse.parseEntityBlockedStanza(iq)),
    ),
  },
  {type: 'ENTITY_UNBLOCKED', test: isBlockPush('unblock')},
  {type: 'LATE_ANSWER', test: ({asJson}) => wasRequested(asJson._id)},
  {type: 'IGNORED', test: isFromPerson},
];

export const {typeIdentifier, converter} = makeConverter(NodeName.Iq, RULES, stanza => {
  if (isFriendPush(stanza, 'to', 'none', 'both')) return;
  logger.error('UNIDENTIFIED_IQ', {extra: [['message', describeStanza(stanza)]]});
});
