import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction} from '#/core/store/createReducer';
import {APP_STATE_ACTIVE} from './appState';

/**
 * Dispatched when the realtime service or the network is back. Data must then be refetched, because
 * events and requests might have been lost.
 */
export const realtimeResumed = createPayloadedAction('REALTIME_RESUMED');

/** Actions after which data must be refetched, because events might have been missed. */
export const RESUME_ACTIONS: string[] = [realtimeResumed.type, APP_STATE_ACTIVE];

/**
 * Counts how often the app has reconnected or has returned to the foreground. Components refetch
 * their data when this number grows.
 */
export const resumeCount = (count = 0, {type}: UnknownAction): number =>
  RESUME_ACTIONS.includes(type) ? count + 1 : count;

export const selectResumeCount = (state: RootState): number => state.resumeCount;

/** Dispatched every five seconds while the app is in use without a realtime connection. */
export const pollTick = createPayloadedAction('POLL_TICK');

export const pollTickCount = (count = 0, {type}: UnknownAction): number =>
  type === pollTick.type ? count + 1 : count;

const TICKS_PER_SLOW_POLL = 6;

/**
 * Decides at which of six ticks this phone polls slowly. When the realtime service fails, all
 * phones start to count at the same time, so they would otherwise all poll at the same tick.
 */
const slowPollOffset = Math.floor(Math.random() * TICKS_PER_SLOW_POLL);

/**
 * Returns a number that increases whenever data should be polled: every 30 seconds, or every 5
 * seconds if `shouldPollFast` is set, for example for an ongoing match.
 */
export function selectPollTickCount({pollTickCount}: RootState, shouldPollFast = false): number {
  const ticksSinceSlowPoll = (pollTickCount + slowPollOffset) % TICKS_PER_SLOW_POLL;
  return shouldPollFast ? pollTickCount : pollTickCount - ticksSinceSlowPoll;
}

export const selectIsSlowPollDue = (state: RootState): boolean =>
  selectPollTickCount(state) === state.pollTickCount;
