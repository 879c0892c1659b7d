import {createAction} from '@reduxjs/toolkit';
import type {WithChannelId} from '../ids';
import type {Message, Reactions} from '../messages/types';

export interface HistoryQuery extends WithChannelId {
  queryId: string;
}

/** A position in a channel's history, given by a message from the server's archive. */
export type HistoryPosition = Pick<Message, 'id' | 'timestamp'>;

export interface HistoryPage extends HistoryQuery {
  /** The position of the page's first message, even if that message couldn't be parsed. */
  oldest?: HistoryPosition;
  /** The messages by id, from the oldest to the newest. */
  messages: Record<string, Message>;
  messageReactions: Record<string, Reactions>;
  /** Whether the channel has no older messages. */
  isComplete: boolean;
}

export const moreMessagesRequestAction = createAction<HistoryQuery & {howMany: number}>(
  'MORE_MESSAGES_REQUEST',
);
export const receiveHistoryMessagesAction = createAction<HistoryPage>('RECEIVE_HISTORY_MESSAGES');
export const moreMessagesFailureAction = createAction<{queryId: string}>('MORE_MESSAGES_FAILURE');
/** The server sent a page that exceeds the length limit, so its messages weren't parsed. */
export const pageTooLong = createAction<{queryId: string; oldest?: HistoryPosition}>(
  'PAGE_TOO_LONG',
);
/** Removes the loaded messages of a channel, because messages might be missing between them. */
export const clearHistory = createAction<WithChannelId>('CLEAR_HISTORY');
