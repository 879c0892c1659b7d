/*
 * Defines the actions that report the loading of counters, read markers and changes to channel
 * previews.
 */
import {createAction} from '@reduxjs/toolkit';
import type {WithChannelId, WithMessageId} from '../ids';
import type {EscapedText} from '../messages/types';
import type {Counters} from './types';

export type ReadMarker = WithChannelId & {timestamp: string};

/**
 * Resets `channelsLoaded` until the counters arrive or time out.
 */
export const fetchCountersAction = createAction('FETCH_COUNTERS');
/**
 * Besides updating the loading flags, this adds a channel for a counter whose channel isn't stored
 * yet.
 */
export const receiveCountersAction = createAction<{counters: Counters}>('RECEIVE_COUNTERS');
/** The server didn't send the counters in time, so the chat list might be incomplete. */
export const countersTimedOut = createAction('COUNTERS_TIMED_OUT');
export const markChannelAsReadAction = createAction<ReadMarker>('CHANNEL_MARKED_AS_READ');
export const updateChannelPreview = createAction<
  WithChannelId & WithMessageId & {messageFrom: string; body: EscapedText}
>('UPDATE_CHANNEL_PREVIEW');
export const deleteChannelPreview = createAction<WithChannelId>('REMOVE_CHANNEL_PREVIEW');
