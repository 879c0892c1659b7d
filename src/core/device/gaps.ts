import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction} from '#/core/store/createReducer';
import {APP_STATE_ACTIVE} from './appState';

/** The realtime service or the network was out of reach: what was pushed or asked for is lost. */
export const realtimeResumed = createPayloadedAction('REALTIME_RESUMED');

/** The actions that end a time in which pushes may have been missed. */
export const GAP_ENDED: string[] = [realtimeResumed.type, APP_STATE_ACTIVE];

export const gapCount = (count = 0, {type}: UnknownAction): number =>
  GAP_ENDED.includes(type) ? count + 1 : count;

export const selectGapCount = (state: RootState): number => state.gapCount;

/** Comes every five seconds for as long as nothing can be pushed to a phone that is in use. */
export const nothingPushed = createPayloadedAction('NOTHING_PUSHED');

export const silentBeats = (count = 0, {type}: UnknownAction): number =>
  type === nothingPushed.type ? count + 1 : count;

const BEATS_OF_A_TURN = 6;

/** Grows when it is time to read what no push tells: a match under way at each beat, all else in turns. */
export function selectSilentBeats({silentBeats}: RootState, isUrgent = false): number {
  return isUrgent ? silentBeats : silentBeats - (silentBeats % BEATS_OF_A_TURN);
}

export const selectIsSilentTurn = (state: RootState): boolean =>
  selectSilentBeats(state) === state.silentBeats;
