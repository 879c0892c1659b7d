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
import {sendMessageTracker} from './tracker';
import type {LocalMessage, Message, OutgoingMessage} from './types';

type Local = Records<Records<LocalMessage>>;
type Sent = {message: OutgoingMessage};

function keep(state: Local, {message}: Sent): void {
  const {channelId, id} = message;
  setOwn(state, channelId, {...getOwn(state, channelId), [id]: {...message, status: 'sending'}});
}

function drop(state: Local, {channelId, id}: WithChannelId & {id: string}): void {
  delete getOwn(state, channelId)?.[id];
}

/** An echo or a page proves that a message has arrived, also when its confirmation was lost. */
function dropDelivered(state: Local, {channelId, clientId, from}: Message): void {
  const local = getOwn(getOwn(state, channelId), clientId);
  if (local?.from === from) drop(state, local);
}

const allOf = (state: Local): LocalMessage[] => Object.values(state).flatMap(Object.values);

/** Nobody knows how far they had got when the app or the login ended: the user decides. */
function failAll(state: Local): void {
  for (const message of allOf(state)) message.status = 'failed';
}

/** What the user has sent and the server isn't known to have, by channel and id. Outlives the app. */
export const localMessages = createReducer<Local>(
  {},
  {
    [RESTORED]: failAll,
    [UNAUTH]: failAll,
    [actions.chatMessageSentAction.type]: keep,
    [actions.groupChatMessageSentAction.type]: keep,
    [actions.chatMessageFailedAction.type]: (state, {message}: Sent) => {
      const local = getOwn(getOwn(state, message.channelId), message.id);
      if (local) local.status = 'failed';
    },
    [actions.localMessageDeleteAction.type]: drop,
    // Nothing more is said to them, and no list shows the chat.
    [entityBlockedAction.type]: (state, {entityId}) => void delete state[entityId],
    [blockEntity.success.type]: (state, _answer, {request}) =>
      void delete state[request.args.entityId],
    [sendMessageTracker.actionTypes.SUCCESS]: (state, {request}) => drop(state, request),
    [actions.receiveMessageAction.type]: (state, {message}) => dropDelivered(state, message),
    [receiveHistoryMessagesAction.type]: (state, {messages}: HistoryPage) => {
      for (const message of Object.values(messages)) dropDelivered(state, message);
    },
  },
);

/** The unsent text of each channel's composer. */
export const messageDraft = createDomain('messageDraft', createEntitiesState<string>(), {
  disableDefaultFailureHandler: true,
}).addCase(actions.setMessageDraft, (state, {payload: {channelId, draft}}) => {
  setOwn(state.entities, channelId, draft);
});

export interface Cooldowns {
  isInCooldown: boolean;
  /** In epoch milliseconds. */
  timeLastSent: number;
}

const noteSent = (state: Cooldowns, {payload}: WithPayload<Sent>) => ({
  ...state,
  timeLastSent: normalizeEpoch(payload.message.timestamp),
});

export const cooldowns = makeReducer<Cooldowns>(() => ({isInCooldown: false, timeLastSent: 0}), {
  [actions.groupChatMessageSentAction.type]: noteSent,
  [sendMessageTracker.actionTypes.SUCCESS]: noteSent,
  [actions.activateCooldown.type]: state => ({...state, isInCooldown: true}),
  [actions.deactivateCooldown.type]: state => ({...state, isInCooldown: false}),
});
