import {getOwn, setOwn} from '#/core/records';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createReducer} from '#/core/store/createReducer';
import {RESTORED} from '#/core/store/persistence';
import {makeReducer, type Records} from '#/core/store/recordStoreHelpers';
import {UNAUTH} from '#/core/store/session';
import {blockEntity} from '#/users/data/blocks/requests';
import {entityBlockedAction} from '../channels/actions';
import {type HistoryPage, receiveHistoryMessagesAction} from '../history/actions';
import type {WithChannelId} from '../ids';
import type {WithPayload} from '../sliceHandlers';
import * as actions from './actions';
import {normalizeEpoch} from './normalizeEpoch';
import {sendMessageTracker} from './sendMessageTracker';
import type {LocalMessage, Message, OutgoingMessage} from './types';

type LocalMessages = Records<Records<LocalMessage>>;
type SentMessagePayload = {message: OutgoingMessage};

function addSendingMessage(state: LocalMessages, {message}: SentMessagePayload): void {
  const {channelId, id} = message;
  setOwn(state, channelId, {...getOwn(state, channelId), [id]: {...message, status: 'sending'}});
}

function removeLocalMessage(
  state: LocalMessages,
  {channelId, id}: WithChannelId & {id: string},
): void {
  delete getOwn(state, channelId)?.[id];
}

/**
 * Removes a message's local copy. The message was delivered, because the server has sent it back.
 */
function removeDeliveredMessage(state: LocalMessages, {channelId, clientId, from}: Message): void {
  const localMessage = getOwn(getOwn(state, channelId), clientId);
  if (localMessage?.from === from) removeLocalMessage(state, localMessage);
}

const getAllMessages = (state: LocalMessages): LocalMessage[] =>
  Object.values(state).flatMap(Object.values);

/**
 * After a restart or a sign-out, the app doesn't know which of these messages the server received.
 * Mark all of them as failed, so that the user can decide whether to send them again.
 */
function markAllFailed(state: LocalMessages): void {
  for (const message of getAllMessages(state)) message.status = 'failed';
}

/** The user's messages that the server hasn't confirmed yet. They survive a restart. */
export const localMessages = createReducer<LocalMessages>(
  {},
  {
    [RESTORED]: markAllFailed,
    [UNAUTH]: markAllFailed,
    [actions.chatMessageSentAction.type]: addSendingMessage,
    [actions.groupChatMessageSentAction.type]: addSendingMessage,
    [actions.chatMessageFailedAction.type]: (state, {message}: SentMessagePayload) => {
      const localMessage = getOwn(getOwn(state, message.channelId), message.id);
      if (localMessage) localMessage.status = 'failed';
    },
    [actions.localMessageDeleteAction.type]: removeLocalMessage,
    // Drop unsent messages to a blocked user, because the chat list no longer shows the chat.
    [entityBlockedAction.type]: (state, {entityId}) => void delete state[entityId],
    [blockEntity.success.type]: (state, _response, {request}) =>
      void delete state[request.args.entityId],
    [sendMessageTracker.actionTypes.SUCCESS]: (state, {request}) =>
      removeLocalMessage(state, request),
    [actions.receiveMessageAction.type]: (state, {message}) =>
      removeDeliveredMessage(state, message),
    [receiveHistoryMessagesAction.type]: (state, {messages}: HistoryPage) => {
      for (const message of Object.values(messages)) removeDeliveredMessage(state, message);
    },
  },
);

/** The unsent text in each channel's text field. */
export const messageDraft = createDomain('messageDraft', createEntitiesState<string>(), {
  disableDefaultFailureHandler: true,
}).addCase(actions.setMessageDraft, (state, {payload: {channelId, draft}}) => {
  setOwn(state.entities, channelId, draft);
});

export interface Cooldowns {
  isInCooldown: boolean;
  /** The time when the user last sent a message, in epoch milliseconds. */
  timeLastSent: number;
}

const setTimeLastSent = (state: Cooldowns, {payload}: WithPayload<SentMessagePayload>) => ({
  ...state,
  timeLastSent: normalizeEpoch(payload.message.timestamp),
});

export const cooldowns = makeReducer<Cooldowns>(() => ({isInCooldown: false, timeLastSent: 0}), {
  [actions.groupChatMessageSentAction.type]: setTimeLastSent,
  [sendMessageTracker.actionTypes.SUCCESS]: setTimeLastSent,
  [actions.activateCooldown.type]: state => ({...state, isInCooldown: true}),
  [actions.deactivateCooldown.type]: state => ({...state, isInCooldown: false}),
});
