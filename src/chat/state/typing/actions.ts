import {createAction, prepareAutoBatched} from '@reduxjs/toolkit';
import type {WithChannelId} from '../ids';

/** How long somebody counts as typing after their last notification. */
export const COMPOSING_TIMEOUT = 10_000;

export type TypingUser = WithChannelId & {from: string};

export const sendComposingAction = createAction<TypingUser>('SEND_COMPOSING');
// Before each message comes that it is being typed: views follow as they do for messages.
export const receiveComposingAction = createAction(
  'RECEIVE_COMPOSING',
  prepareAutoBatched<TypingUser>(),
);
export const timeoutComposingAction = createAction(
  'TIMEOUT_COMPOSING',
  prepareAutoBatched<TypingUser>(),
);
