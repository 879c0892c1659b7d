import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction} from '#/core/store/createReducer';
import {APP_STATE_ACTIVE} from './appState';

/** The realtime service was out of reach for a while: what it pushed meanwhile is lost. */
export const realtimeResumed = createPayloadedAction('REALTIME_RESUMED');

/** The actions that end a time in which pushes may have been missed. */
export const GAP_ENDED: string[] = [realtimeResumed.type, APP_STATE_ACTIVE];

export const gapCount = (count = 0, {type}: UnknownAction): number =>
  GAP_ENDED.includes(type) ? count + 1 : count;

export const selectGapCount = (state: RootState): number => state.gapCount;
