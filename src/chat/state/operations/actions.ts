import {createAction} from '@reduxjs/toolkit';
import type {OfChannel, OfMessage, OfUser} from '../ids';
import type {Message} from '../messages/types';

export interface Pin extends OfMessage {
  isRead: boolean;
}

export interface PinnedMessages {
  entities: {messages?: Record<string, Message>; pins?: Record<string, Pin>};
  result: string | string[];
}

export type ReactionNotice = OfMessage & OfUser & {emojiId: string};

export const pinned = createAction<PinnedMessages>('PINNED');
export const unpinned = createAction<
  OfChannel & {id: string; entities: {pins: Record<string, false>}; result: string}
>('UNPINNED');

export const addReaction = createAction<ReactionNotice>('ADD_REACTION');
export const removeReaction = createAction<ReactionNotice>('REMOVE_REACTION');
