import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction} from '#/core/store/createReducer';
import {APP_STATE_ACTIVE} from './appState';

/** The realtime service or the network was out of reach: what was pushed or asked for is lost. */
export const realtimeResumed = createPayloadedAction('REALTIME_RESUMED');

/** The actions that end a time in which pushes may have been missed. */
export const RESUME_ACTIONS: string[] = [realtimeResumed.type, APP_STATE_ACTIVE];

export const resumeCount = (count = 0, {type}: UnknownAction): number =>
  RESUME_ACTIONS.includes(type) ? count + 1 : count;

export const selectResumeCount = (state: RootState): number => state.resumeCount;

/** Comes every five seconds for as long as nothing can be pushed to a phone that is in use. */
export const pollTick = createPayloadedAction('NOTHING_PUSHED');

export const pollTickCount = (count = 0, {type}: UnknownAction): number =>
  type === pollTick.type ? count + 1 : count;

const TICKS_PER_SLOW_POLL = 6;

/** Grows when it is time to read what no push tells: a match under way at each beat, all else in turns. */
export function selectPollTickCount({pollTickCount}: RootState, shouldPollFast = false): number {
  return shouldPollFast ? pollTickCount : pollTickCount - (pollTickCount % TICKS_PER_SLOW_POLL);
}

export const selectIsSlowPollDue = (state: RootState): boolean =>
  selectPollTickCount(state) === state.pollTickCount;
