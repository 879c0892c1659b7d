import {createAction, prepareAutoBatched} from '@reduxjs/toolkit';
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
/** Views follow once a frame: as the chat connects, all friends who are online tell of themselves at once. */
export const receiveAvailabilityAction = createAction(
  'RECEIVE_AVAILABILITY',
  prepareAutoBatched<Availability>(),
);

/** Who has come online (true) or gone (false), by user id. */
export const presencesAction = createAction<Record<string, boolean>>('CHAT_PRESENCES');
