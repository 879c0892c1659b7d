import {createAction} from '@reduxjs/toolkit';
import type {OfChannel} from '../ids';

/** How long somebody counts as typing after their last notification. */
export const COMPOSING_TIMEOUT = 10_000;

export type Typist = OfChannel & {from: string};

export const sendComposingAction = createAction<Typist>('SEND_COMPOSING');
export const receiveComposingAction = createAction<Typist>('RECEIVE_COMPOSING');
export const timeoutComposingAction = createAction<Typist>('TIMEOUT_COMPOSING');
