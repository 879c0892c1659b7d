import {createAction} from '@reduxjs/toolkit';
import type {OfChannel} from '../ids';
import type {Message, Reactions} from '../messages/types';

export interface HistoryQuery extends OfChannel {
  queryId: string;
}

export interface HistoryPage extends HistoryQuery {
  /** By id, the oldest first. */
  messages: Record<string, Message>;
  messageReactions: Record<string, Reactions>;
  /** No older message exists. */
  isComplete: boolean;
}

export const moreMessagesRequestAction = createAction<HistoryQuery>('MORE_MESSAGES_REQUEST');
export const receiveHistoryMessagesAction = createAction<HistoryPage>('RECEIVE_HISTORY_MESSAGES');
export const moreMessagesFailureAction = createAction<{queryId: string}>('MORE_MESSAGES_FAILURE');
/** What a channel has loaded may lack messages: it starts anew, as after a reconnection. */
export const forgetHistory = createAction<OfChannel>('FORGET_HISTORY');
