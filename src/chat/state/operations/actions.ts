/*
 * Declares the events that report changes to pins and reactions, with the record shapes they
 * carry. The slice applies them to its stored records.
 */
import {createAction} from '@reduxjs/toolkit';
import type {WithChannelId, WithMessageId, WithUserId} from '../ids';
import type {Message} from '../messages/types';

export interface Pin extends WithMessageId {
  isRead: boolean;
}

export interface PinnedMessages {
  entities: {messages?: Record<string, Message>; pins?: Record<string, Pin>};
  result: string | string[];
}

export type ReactionEvent = WithMessageId & WithUserId & {emojiId: string};

export const pinned = createAction<PinnedMessages>('PINNED');
/**
 * Here `entities.pins` maps ids to `false` instead of Pin records, and the slice handles it by
 * deleting, not merging.
 */
export const unpinned = createAction<
  WithChannelId & {id: string; entities: {pins: Record<string, false>}; result: string}
>('UNPINNED');

export const addReaction = createAction<ReactionEvent>('ADD_REACTION');
export const removeReaction = createAction<ReactionEvent>('REMOVE_REACTION');
