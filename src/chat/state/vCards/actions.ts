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
/** Allows a new request for vCards that couldn't be loaded. */
export const releaseVCards = createAction<{result: string[]}>('RELEASE_V_CARDS');
/**
 * This action is batched, so that components render only once per frame. When the chat connects,
 * the availability of all online friends arrives at once.
 */
export const receiveAvailabilityAction = createAction(
  'RECEIVE_AVAILABILITY',
  prepareAutoBatched<Availability>(),
);

/** Whether users have come online (true) or gone offline (false), by user id. */
export const presencesAction = createAction<Record<string, boolean>>('CHAT_PRESENCES');
