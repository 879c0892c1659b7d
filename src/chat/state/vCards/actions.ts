import {createAction} from '@reduxjs/toolkit';
import type {VCards} from './types';

export interface Availability {
  entities: {vCards?: VCards};
  result: string;
}

export const fetchVCardsRequest = createAction<string[]>('FETCH_V_CARDS_REQUEST');
export const fetchVCardsSuccess = createAction<{entities: {vCards: VCards}; result: string[]}>(
  'FETCH_V_CARDS_SUCCESS',
);
export const fetchVCardsFailure = createAction<{result: string[]; error: unknown}>(
  'FETCH_V_CARDS_FAILURE',
);
/** The cards that didn't come may be asked for again. */
export const releaseVCards = createAction<{result: string[]}>('RELEASE_V_CARDS');
export const receiveAvailabilityAction = createAction<Availability>('RECEIVE_AVAILABILITY');

/** Who has come online (true) or gone (false), by user id. */
export const presencesAction = createAction<Record<string, boolean>>('CHAT_PRESENCES');
