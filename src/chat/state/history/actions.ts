import {createAction} from '@reduxjs/toolkit';
import type {WithChannelId} from '../ids';
import type {Message, Reactions} from '../messages/types';

export interface HistoryQuery extends WithChannelId {
  queryId: string;
}

/** A place in a channel's history: a message that the archive holds. */
export type HistoryPosition = Pick<Message, 'id' | 'timestamp'>;

export interface HistoryPage extends HistoryQuery {
  /** Its first message, also one that can't be read. */
  oldest?: HistoryPosition;
  /** By id, the oldest first. */
  messages: Record<string, Message>;
  messageReactions: Record<string, Reactions>;
  /** No older message exists. */
  isComplete: boolean;
}

export const moreMessagesRequestAction = createAction<HistoryQuery & {howMany: number}>(
  'MORE_MESSAGES_REQUEST',
);
export const receiveHistoryMessagesAction = createAction<HistoryPage>('RECEIVE_HISTORY_MESSAGES');
export const moreMessagesFailureAction = createAction<{queryId: string}>('MORE_MESSAGES_FAILURE');
/** A page has come that is too long to be read. */
export const pageTooLong = createAction<{queryId: string; oldest?: HistoryPosition}>(
  'HISTORY_PAGE_TOO_LONG',
);
/** What a channel has loaded may lack messages: it starts anew, as after a reconnection. */
export const clearHistory = createAction<WithChannelId>('FORGET_HISTORY');
