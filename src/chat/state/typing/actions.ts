import {createAction, prepareAutoBatched} from '@reduxjs/toolkit';
import type {WithChannelId} from '../ids';

/** After a typing notification, the user counts as typing for this many milliseconds. */
export const COMPOSING_TIMEOUT = 10_000;

/** If `from` is the other user of a one-to-one chat, `channelId` is the same id. */
export type TypingUser = WithChannelId & {from: string};

export const sendComposingAction = createAction<TypingUser>('SEND_COMPOSING');
// This action is batched like received messages, because it is dispatched about as often.
export const receiveComposingAction = createAction(
  'RECEIVE_COMPOSING',
  prepareAutoBatched<TypingUser>(),
);
export const timeoutComposingAction = createAction(
  'TIMEOUT_COMPOSING',
  prepareAutoBatched<TypingUser>(),
);
