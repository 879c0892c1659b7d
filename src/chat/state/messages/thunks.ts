import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {clientTimeNow} from '#/core/time/clock';
import {randomId} from '#/platform/random';
import {getJidNodeChannelType} from '../addressing/channelIds';
import {GroupChatPrefixes, isRoomType} from '../addressing/channelTypes';
import {selectChannel, selectChannelType, selectSendComposingData} from '../channels/selectors';
import {selectChannelName} from '../channels/sidebarChannels';
import type {WithChannelId, WithUserId} from '../ids';
import {MessageTypes} from '../namespaces';
import {replacePremiumEmojis} from '../products/premiumEmoji';
import type {ChatThunk} from '../services';
import {dispatchDebounced} from '../timers';
import {selectVCard} from '../vCards/selectors';
import {getMissingVCards} from '../vCards/thunks';
import {sanitizeXmlText} from '../xmlTemplate';
import * as actions from './actions';
import {matchOwnMessages, selectNewestMessageId} from './matchOwnMessages';
import {referencesFromMessage} from './mentions';
import {sendMessageStanza, sendMessageTracker} from './sendMessageTracker';
import type {Mention, Message, OutgoingMessage} from './types';

interface SendMessageArgs extends WithChannelId {
  /** The text as the user typed it, or an empty string for a picture. */
  body: string;
  /** The room from which the user sends a one-to-one message. */
  context?: string;
  /** The id of a picture that is already uploaded. */
  uploadId?: string;
  /** The local URI of the uploaded picture. */
  previewUri?: string;
  /** Set to the original id when a message is sent again. The server then recognizes duplicates. */
  id?: string;
  /** Set to the original `OutgoingMessage.after` when a message is sent again. */
  after?: string;
}

/** Sends a message, and stores a local copy until the server has confirmed the message. */
export const sendMessage =
  ({
    channelId,
    body: typedText,
    context,
    uploadId,
    previewUri,
    id = randomId(),
    after,
  }: SendMessageArgs): ChatThunk =>
  (dispatch, getState, services) => {
    const state = getState();
    const {from, to, type} = selectSendComposingData(state, {channelId});
    if (!from) return;
    const body = replacePremiumEmojis(sanitizeXmlText(typedText), state);
    const message: OutgoingMessage = {
      id,
      channelId,
      from,
      to: channelId,
      body,
      references: referencesFromMessage(state, {body, channelId, from}),
      timestamp: new Date(clientTimeNow()).toISOString(),
      isEdited: false,
      uploadId,
      previewUri,
      after: after ?? selectNewestMessageId(state, {channelId}),
    };

    const isToRoom = type === MessageTypes.GROUP_CHAT;
    const request = {...message, to, type, messageTo: channelId, context};
    if (isToRoom) sendMessageStanza(request, services);
    else dispatch(sendMessageTracker.requestMethod(request));

    services.hostApi.emit({type: 'MESSAGE_SENT', payload: {message}});
    const createSentAction = isToRoom
      ? actions.groupChatMessageSentAction
      : actions.chatMessageSentAction;
    dispatch(createSentAction({message}));
  };

/** Sends a failed message again, under the same id so that the server recognizes a duplicate. */
export const resendMessage = ({
  channelId,
  body,
  uploadId,
  previewUri,
  id,
  after,
}: OutgoingMessage) => sendMessage({channelId, body, uploadId, previewUri, id, after});

/** Returns the data with which a host application can show a notification. */
const getNotificationDetails = (
  state: RootState,
  {channelId, from}: WithChannelId & {from?: string},
) => ({
  channelName: selectChannelName(state, {channelId}),
  channelType: selectChannelType(state, {channelId}) ?? getJidNodeChannelType(channelId),
  vCard: selectVCard(state, {userId: from}),
});

export const receiveMessage =
  (receivedMessage: Message): ChatThunk =>
  (dispatch, getState, {hostApi}) => {
    const state = getState();
    // A room confirms a message only by sending it back, possibly under another id. One-to-one
    // messages need no matching, because their confirmation contains the original id.
    const isInRoom = isRoomType(getJidNodeChannelType(receivedMessage.channelId));
    const [message = receivedMessage] = isInRoom
      ? matchOwnMessages(state, [receivedMessage])
      : [receivedMessage];
    // Ignore messages from team rooms that aren't in the store, because the id of such a room
    // doesn't tell whether the room belongs to a team or a party.
    if (message.channelId.startsWith(GroupChatPrefixes.TEAM) && !selectChannel(state, message))
      return;
    hostApi.emit({
      type: 'RECEIVE_MESSAGE',
      payload: {...getNotificationDetails(state, message), message},
    });
    dispatch(actions.receiveMessageAction({message, currentUserId: selectCurrentUserId(state)}));
    dispatch(getMissingVCards([message.from]));
  };

export const receiveMention =
  ({roomName, ...mention}: Mention & {roomName?: string}): ChatThunk =>
  (dispatch, getState, {hostApi}) => {
    const details = getNotificationDetails(getState(), mention);
    const channelName = roomName ?? details.channelName;
    hostApi.emit({type: 'RECEIVE_MENTION', payload: {...details, channelName, mention}});
    dispatch(actions.receiveMentionAction({mention}));
  };

/**
 * Saves the text that a user has typed but not sent. Does nothing if the input field closes so late
 * that the data on the phone already belongs to another user.
 */
export const saveMessageDraft =
  ({channelId, userId, draft}: WithChannelId & WithUserId & {draft: string}): ChatThunk =>
  (dispatch, getState) => {
    if (userId && userId === getState().owner.guid) {
      dispatch(actions.setMessageDraft(channelId, draft));
    }
  };

/** Starts a cooldown, during which the user shouldn't send another message. */
export const cooldown =
  (milliseconds: number): ChatThunk =>
  dispatch => {
    dispatch(actions.activateCooldown(milliseconds));
    dispatch(dispatchDebounced('cooldown', milliseconds, actions.deactivateCooldown()));
  };
