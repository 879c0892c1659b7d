/*
 * Defines the actions that report what happens to messages: receiving, sending, failing, editing
 * and deleting, as well as the cooldown and drafts. They only carry data, and some build their
 * payload from plain arguments.
 */
import {createAction, prepareAutoBatched} from '@reduxjs/toolkit';
import type {WithChannelId} from '../ids';
import type {Mention, Message, MessageEdit, OutgoingMessage} from './types';

type SentMessagePayload = {message: OutgoingMessage};

/**
 * This action is batched, so that components render only once per frame. In a busy room, a slow
 * phone couldn't render after every single message.
 */
export const receiveMessageAction = createAction(
  'RECEIVE_MESSAGE',
  prepareAutoBatched<{message: Message; currentUserId?: string}>(),
);
export const receiveMentionAction = createAction<{mention: Mention}>('RECEIVE_MENTION');
/**
 * The actions for sent and failed messages carry the whole outgoing message, not just its id.
 */
export const groupChatMessageSentAction =
  createAction<SentMessagePayload>('GROUP_CHAT_MESSAGE_SENT');
export const chatMessageSentAction = createAction<SentMessagePayload>('CHAT_MESSAGE_SENT');
export const chatMessageFailedAction = createAction<SentMessagePayload>('CHAT_MESSAGE_FAILED');
export const localMessageDeleteAction = createAction<WithChannelId & {id: string}>(
  'DELETE_LOCAL_MESSAGE',
);

/**
 * One action can remove several messages, and the channel may be left out.
 */
export const messageDeleted = createAction<Partial<WithChannelId> & {messageIds: string[]}>(
  'MESSAGE_DELETED',
);
/**
 * The payload has the shape of normalized entities, with the edit under the message's id.
 * `isEdited` comes before the spread, so a value in the edit would win.
 */
export const messageEdited = createAction('MESSAGE_EDITED', (edit: MessageEdit) => ({
  payload: {entities: {messages: {[edit.id]: {isEdited: true, ...edit}}}},
}));

export const activateCooldown = createAction('ACTIVATE_COOLDOWN', (milliseconds: number) => ({
  payload: {milliseconds},
}));
export const deactivateCooldown = createAction('DEACTIVATE_COOLDOWN');

export const setMessageDraft = createAction('messageDraft', (channelId: string, draft: string) => ({
  payload: {channelId, draft},
}));
