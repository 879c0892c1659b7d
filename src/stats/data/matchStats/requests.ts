/*
 * Creates the request for the rounds of a match. Its `matchId` argument later becomes the key in
 * the store.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractData} from '#/core/rest/extract';
import * as api from '../api';
import type {RoundStats} from '../types';

export const getMatchStats = createRequest(
  'matchStats',
  'getMatchStats',
  extractData<{matchId: string}, RoundStats[]>(({matchId}) => api.getMatchStats(matchId)),
);
