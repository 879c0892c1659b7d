/*
 * Converts incoming iq stanzas into actions or thunks for the store. `RULES` pairs tests with
 * conversions, and `makeConverter` turns the list into the exported `converter` and
 * `typeIdentifier`. Responses are mostly recognized by a pending request with the same id, which a
 * tracker finds in the store's state. Events pushed by the server or a room are recognized by
 * their namespace and content, and their conversions check the sender. A stanza from a wrong
 * sender still counts as matched, so later rules don't get to see it. Rules without `convert` name
 * stanzas that need no reaction.
 */
import {getJidNodeChannelType} from '#/chat/state/addressing/channelIds';
import {isRoomType} from '#/chat/state/addressing/channelTypes';
import {isFromRoom, isOwnAccountOrServer} from '#/chat/state/addressing/senders';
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
import {sendMessageTracker} from '#/chat/state/messages/sendMessageTracker';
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
  acceptOnlyFrom,
  type ConverterContext,
  type ConverterRule,
  getCurrentUserId,
  getJidNode,
  isFromServer,
  isFromUntrustedSender,
  isPlayerJid,
  makeConverter,
  type StanzaResult,
} from './conversion';
import {describeStanza, reportError} from './errorReports';
import * as parse from './iqParsers';

const {getQuery} = parse;

/**
 * Creates a test for IQs, which are XMPP's requests and responses. The test checks the namespace of
 * the `query` element. If `content` is set, the element must also have a child with this name.
 */
const createQueryTest = (namespace: string, content?: string) => (stanza: Stanza) =>
  getQuery(stanza)?._xmlns === namespace && (!content || hasChildNode(getQuery(stanza), content));

/**
 * The same namespace carries both the response to a request (`result`) and a pushed copy of the
 * list (`set`). The type tells them apart, because they lead to different actions.
 */
const createConversationListTest = (type: string) => (stanza: Stanza) =>
  stanza.asJson._type === type && createQueryTest(NamespaceType.ModPrivate)(stanza);

/**
 * Looks for an `error` child and doesn't read the `type` attribute. Success and failure rules use
 * this test with opposite outcomes, so a response to a pending request can't match both rules of
 * its tracker.
 */
const isError = ({asJson}: Stanza) => hasChildNode(asJson, 'error');

/**
 * Whether an entry of the friend list (XMPP's "roster") has changed to one of these subscriptions,
 * such as "both" or "remove".
 */
function isFriendEvent(stanza: Stanza, ...subscriptions: string[]): boolean {
  const item = createQueryTest(NamespaceType.Roster)(stanza)
    ? getChild(getQuery(stanza), 'item')
    : undefined;
  // Names with an underscore are attributes, and `group` is a child element with text. An example
  // that passes is an `item` with the attribute `subscription='both'` and the child
  // `<group>Friends</group>`.
  const isFriendItem = stanza.asJson._type === IqType.Set && item?.group === 'Friends';
  return isFriendItem && subscriptions.includes(item._subscription ?? '');
}

/** Creates a test for the event that the player has blocked or unblocked somebody. */
const createBlockEventTest =
  (name: 'block' | 'unblock') =>
  ({asJson}: Stanza) =>
    asJson._xmlns === NamespaceType.Client &&
    asJson._type === IqType.Set &&
    getChild(asJson, name)?._xmlns === NamespaceType.Blocking;

/**
 * Creates a rule for successful responses to the tracker's requests. Recognizes them by the id of
 * the request. The sender isn't checked, because only the recipient of the request knows this id.
 */
const createSuccessRule = <Request>(
  type: string,
  tracker: parse.RequestTracker<Request>,
  convert: (result: {request: Request}, stanza: Stanza, context: ConverterContext) => StanzaResult,
): ConverterRule => ({
  type,
  test: (stanza, context) => !isError(stanza) && parse.findRequest(tracker, stanza, context),
  // `parseSuccess` looks the request up again and throws if there is none. That is why `test` has
  // to find the request first.
  convert: (stanza, context) =>
    convert(parse.parseSuccess(tracker)(stanza, context), stanza, context),
});

/**
 * `NoInfer` makes TypeScript derive `Request` from the tracker's lookup function alone. An action
 * that expects a different request is then a type error instead of widening the type.
 */
type SettledTracker<Request, Name extends string> = parse.RequestTracker<Request> & {
  actions: Record<Name, (result: {request: NoInfer<Request>; status?: string}) => StanzaResult>;
};

/** Creates a rule for successful responses that contain no data. */
const createPlainSuccessRule = <Request>(
  type: string,
  tracker: SettledTracker<Request, 'success'>,
): ConverterRule => createSuccessRule(type, tracker, result => tracker.actions.success(result));

const createFailureRule = <Request>(
  type: string,
  tracker: SettledTracker<Request, 'failure'>,
): ConverterRule => ({
  type,
  test: (stanza, context) => isError(stanza) && parse.findRequest(tracker, stanza, context),
  // The tracker receives the pending request and, as `status`, the `code` attribute of the `error`
  // element, which is undefined if the attribute is missing.
  convert: (stanza, context) =>
    tracker.actions.failure(parse.parseFailure(tracker)(stanza, context)),
});

/**
 * Like `createFailureRule`, but omits the error code. With a code above 500, the tracker wouldn't
 * mark the request as failed.
 */
const createPinFailureRule = (
  type: string,
  tracker: typeof operations.pinTracker,
): ConverterRule => ({
  ...createFailureRule(type, tracker),
  // Despite its name, `parseSuccess` fits here, because it returns the request and nothing else.
  // The `test` from the spread rule still demands an error, so just the conversion differs.
  convert: (iq, context) => tracker.actions.failure(parse.parseSuccess(tracker)(iq, context)),
});

/**
 * Builds the payload from the pending request, not from the response. For the message id "5", the
 * action gets `pins: {5: {messageId: '5', isRead: false}}`, the result "5" and the request itself.
 */
const createPinSuccessRule = (type: string, tracker: typeof operations.pinTracker): ConverterRule =>
  createSuccessRule(type, tracker, ({request}) =>
    tracker.actions.success({...parse.parsePinUpdate(request), request}),
  );

/** Accepts reactions only from the server, the room, or the other player in a one-to-one chat. */
const createReactionConverter = (
  create: typeof addReaction | typeof removeReaction,
): ConverterRule['convert'] =>
  function convert(stanza, context) {
    const {_from} = stanza.asJson;
    const reactionEvent = parse.parseMessageReaction(stanza);
    const channelId = selectMessageChannelId(context.getState(), reactionEvent);
    // If the message isn't known, there is no channel to compare, and the word of any room is
    // accepted. For a known message, the reaction must come from the room that contains it.
    const isFromMessageRoom = isFromRoom(_from) && (!channelId || channelId === getJidNode(_from));
    // In a one-to-one chat, the channel's id is the other player's id. Sender, channel and
    // reacting user must therefore all be the same. If Eve sends a reaction to a message in the
    // room `hub-1-general`, the channel isn't "eve" and the reaction is refused. The same happens
    // if she names Ann as the reacting user in her own chat, or if the message is unknown.
    const isFromOtherPlayer =
      isPlayerJid(_from) && channelId === getJidNode(_from) && channelId === reactionEvent.userId;
    const isAllowed =
      isOwnAccountOrServer(_from, getCurrentUserId(context)) ||
      isFromMessageRoom ||
      isFromOtherPlayer;
    return isAllowed ? create(reactionEvent) : null;
  };

/**
 * Creates the rule for pages of message history. Finds a page's channel by the id of the request,
 * because the sender can be the player's own account.
 */
function createHistoryRule(type: string, isGroupChat: boolean): ConverterRule {
  return {
    type,
    test(stanza, context) {
      if (!hasChildNode(stanza.asJson, 'fin')) return false;
      // The request may no longer be pending, for example after a reconnect. The sender then
      // decides the channel type, so that the late page still matches one of the two history
      // rules, which differ in `isGroupChat`. Its conversion finds no channel and returns null,
      // and the page is dropped quietly instead of being logged as unidentified.
      const channelId = parse.selectHistoryChannelId(stanza, context) ?? stanza.asJson._from ?? '';
      return isRoomType(getJidNodeChannelType(channelId)) === isGroupChat;
    },
    convert(stanza, context) {
      const page = parse.parseHistory(stanza, isGroupChat, context);
      return page ? receiveHistoryMessages(page) : null;
    },
  };
}

/**
 * In XMPP, `get` marks a request that expects a response. A `ping` child in an iq of another type
 * must not be answered.
 */
const isPing = ({asJson}: Stanza) => asJson._type === IqType.Get && hasChildNode(asJson, 'ping');

/**
 * Replies to the server's ping, because the server closes the connection if it gets no response.
 */
const replyToPing =
  ({asJson: {_id, _from}}: Stanza): StanzaResult =>
  (_dispatch, _getState, {chatConnection}) =>
    chatConnection.enqueue('sendIQ', [
      stanzaText`<iq type='result' id='${_id}'${xmlAttribute('to', _from)} xmlns='${NamespaceType.Client}'/>`,
    ]);

/**
 * The first matching rule applies, so the order matters. Failures of known requests must come
 * before the general error rule. Events must come before successful responses.
 */
const RULES: ConverterRule[] = [
  {
    type: 'TOO_LONG',
    // This rule comes first, because a truncated stanza could otherwise match a later rule while
    // part of its data is missing.
    test: ({isTruncated}) => isTruncated,
    // `oldest` is the position of the first message that arrived. It is undefined if the stanza
    // has no message or the first one lacks an id or a time.
    convert: iq =>
      pageTooLong({queryId: iq.asJson._id ?? '', oldest: parse.selectOldestPosition(iq)}),
  },
  createPlainSuccessRule('SET_CONVERSATION_LIST_SUCCESS', setConversationListTracker),
  createFailureRule('SET_CONVERSATION_LIST_FAILURE', setConversationListTracker),
  createPinFailureRule('PIN_FAILURE', operations.pinTracker),
  createFailureRule('READ_PIN_FAILURE', operations.readPinsTracker),
  createPinFailureRule('UNPIN_FAILURE', operations.unpinTracker),
  createFailureRule('DELETE_FAILURE', operations.deleteTracker),
  createFailureRule('EDIT_FAILURE', operations.editTracker),
  createFailureRule('MUTE_USER_FAILURE', operations.muteUserTracker),
  createFailureRule('UNMUTE_USER_FAILURE', operations.unmuteUserTracker),
  createFailureRule('GET_PINNED_MESSAGES_FAILURE', operations.getPinnedMessagesTracker),
  createFailureRule('REACTION_FAILURE', operations.reactionTracker),
  createFailureRule('ARCHIVE_CONVERSATION_FAILURE', archiveConversationTracker),
  createFailureRule('UPDATED_SUBSCRIPTION_FAILURE', updateSubscriptionTracker),
  // Ignore late errors for requests that have timed out or were canceled by a reconnect.
  {type: 'LATE_ERROR', test: stanza => isError(stanza) && wasRequested(stanza.asJson._id)},
  {
    type: 'ERROR',
    // Errors of pending or earlier requests have matched a rule above, so just the unexpected ones
    // get here. Those from untrusted senders are left to the `IGNORED` rule at the end, so that
    // other users can't fill the error reports.
    test: (stanza, context) => isError(stanza) && !isFromUntrustedSender(stanza, context),
    convert: data => reportError({errorType: 'IQ_ERROR', data, message: 'Error in iqToActions'}),
  },
  {
    type: 'GET_CONVERSATION_LIST',
    test: createConversationListTest(IqType.Result),
    convert: acceptOnlyFrom(isOwnAccountOrServer, iq =>
      receiveConversationList(parse.parseConversationList(iq)),
    ),
  },
  {
    type: 'SET_CONVERSATION_LIST_COPY',
    test: createConversationListTest(IqType.Set),
    convert: acceptOnlyFrom(isOwnAccountOrServer, iq =>
      setConversationList(parse.parseConversationList(iq)),
    ),
  },
  {
    type: 'PINNED',
    test: createQueryTest(NamespaceType.Pin, 'message'),
    convert: acceptOnlyFrom(isFromRoom, (iq, context) => pinned(parse.parsePinned(iq, context))),
  },
  {
    type: 'USER_MUTED',
    test: createQueryTest(NamespaceType.MuteUser, 'muted'),
    convert: acceptOnlyFrom(isFromRoom, iq => handleUserMuted(parse.parseUserMuted(iq))),
  },
  {
    type: 'USER_UNMUTED',
    test: createQueryTest(NamespaceType.MuteUser, 'unmuted'),
    convert: acceptOnlyFrom(isFromRoom, iq => handleUserUnmuted(parse.parseUserUnmuted(iq))),
  },
  {
    type: 'UNPINNED',
    test: createQueryTest(NamespaceType.Pin, 'unpinned'),
    convert: acceptOnlyFrom(isFromRoom, iq => unpinned(parse.parseUnpinned(iq))),
  },
  {
    type: 'COUNTERS',
    test: createQueryTest(NamespaceType.Counters),
    convert: acceptOnlyFrom(isOwnAccountOrServer, iq => receiveCounters(parse.parseCounters(iq))),
  },
  {
    type: 'ADD_MESSAGE_REACTION',
    test: createQueryTest(NamespaceType.Reactions, 'add'),
    convert: createReactionConverter(addReaction),
  },
  {
    type: 'REMOVE_MESSAGE_REACTION',
    test: createQueryTest(NamespaceType.Reactions, 'remove'),
    convert: createReactionConverter(removeReaction),
  },
  createSuccessRule(
    'GET_PINNED_MESSAGES_SUCCESS',
    operations.getPinnedMessagesTracker,
    (result, iq, context) =>
      operations.getPinnedMessagesTracker.actions.success({
        ...result,
        ...parse.parsePinnedMessages(iq, context),
      }),
  ),
  createPinSuccessRule('PIN_SUCCESS', operations.pinTracker),
  {
    type: 'CHAT_SEND_MESSAGE_SUCCESS',
    // Doesn't check the namespace, so this rule must stay below `PINNED`. An event about a pinned
    // message also has a `message` with a `mam_id` in its query and would be mistaken for a
    // confirmation here.
    test: iq => getChild(getQuery(iq), 'message')?._mam_id,
    // Check the sender, because the message's recipient could forge a confirmation. If the message
    // was already confirmed, `confirmation` is undefined.
    convert: acceptOnlyFrom(isFromServer, (iq, context) => {
      // The message is put together from two sources. Its id, upload and, if possible, time come
      // from the server's copy, while text, references, sender and recipient come from the pending
      // request.
      const confirmation = parse.parseChatSendMessageSuccess(iq, context);
      return confirmation ? sendMessageTracker.actions.success(confirmation) : null;
    }),
  },
  createSuccessRule('READ_PIN_SUCCESS', operations.readPinsTracker, ({request}, _iq, context) =>
    operations.readPinsTracker.actions.success({...parse.parseReadPins(request, context), request}),
  ),
  createPinSuccessRule('UNPIN_SUCCESS', operations.unpinTracker),
  createHistoryRule('CHAT_HISTORY', false),
  createPlainSuccessRule('DELETE_SUCCESS', operations.deleteTracker),
  createPlainSuccessRule('EDIT_SUCCESS', operations.editTracker),
  createPlainSuccessRule('MUTE_USER_SUCCESS', operations.muteUserTracker),
  createPlainSuccessRule('UNMUTE_USER_SUCCESS', operations.unmuteUserTracker),
  createHistoryRule('GROUP_CHAT_HISTORY', true),
  {type: 'PING', test: isPing, convert: acceptOnlyFrom(isOwnAccountOrServer, replyToPing)},
  {type: 'PING_RESULT', test: ({asJson}) => asJson._id?.endsWith(':ping')},
  createSuccessRule('UPDATED_SUBSCRIPTION_SUCCESS', updateSubscriptionTracker, ({request}) =>
    updateSubscriptionTracker.actions.success({
      entities: {subscriptions: {[request.channelId]: 'ALL'}},
      request,
    }),
  ),
  {
    type: 'CURRENT_USER_META_UPDATE',
    test: createQueryTest(NamespaceType.UserMetadata),
    convert: acceptOnlyFrom(isOwnAccountOrServer, iq =>
      productMembershipsUpdated(parse.parseCurrentUserMetaUpdate(iq)),
    ),
  },
  {type: 'CARBON_COPY_ACK', test: ({asJson}) => asJson._id === NamespaceType.EnableCarbon},
  createPlainSuccessRule('REACTION_SUCCESS', operations.reactionTracker),
  createPlainSuccessRule('ARCHIVE_CONVERSATION_SUCCESS', archiveConversationTracker),
  {
    type: 'ARCHIVED_COPY',
    test: createQueryTest(NamespaceType.Archive, 'archived'),
    convert: acceptOnlyFrom(isOwnAccountOrServer, iq => {
      const channelId = parse.parseArchivedStanza('archived')(iq);
      // Reuses the success action of the player's own requests with a made-up request, so the copy
      // has the same effect as a confirmed one. For `<archived user='eve'/>`, the channel id is
      // "eve".
      return channelId ? archiveConversationTracker.actions.success({request: {channelId}}) : null;
    }),
  },
  {type: 'IQ_DELETE_FRIEND_SUCCESS', test: iq => isFriendEvent(iq, 'remove')},
  {
    type: 'ENTITY_BLOCKED',
    test: createBlockEventTest('block'),
    convert: acceptOnlyFrom(isOwnAccountOrServer, iq =>
      entityBlockedAction(parse.parseEntityBlockedStanza(iq)),
    ),
  },
  {type: 'ENTITY_UNBLOCKED', test: createBlockEventTest('unblock')},
  {type: 'LATE_RESPONSE', test: ({asJson}) => wasRequested(asJson._id)},
  {type: 'IGNORED', test: isFromUntrustedSender},
];

export const {typeIdentifier, converter} = makeConverter(NodeName.Iq, RULES, stanza => {
  // These changes to the friend list are expected and need no action or log entry. The value
  // `remove` is missing here because it has its own rule.
  if (isFriendEvent(stanza, 'to', 'none', 'both')) return;
  // Since `IGNORED` has already caught the untrusted senders, an unknown iq that gets here is
  // worth an error. `describeStanza` keeps private texts out of the log.
  logger.error('UNIDENTIFIED_IQ', {extra: [['message', describeStanza(stanza)]]});
});
