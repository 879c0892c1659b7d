/*
 * Defines the requests that load match histories into the `matchHistory` state, and converts
 * offsets to pages where needed.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import type {MatchHistory} from '../types';
import * as api from './api';

export interface PageArgs {
  limit?: number;
  offset?: number;
}

const PAGE_SIZE = 20;

/**
 * Pages count from 0: offset 40 with limit 20 gives page 2. Offset 30 gives page 1, which starts
 * at 20, so offsets should be multiples of the limit.
 */
export const toPageParams = ({limit = PAGE_SIZE, offset = 0}: PageArgs) => ({
  page: Math.floor(offset / limit),
  size: limit,
});

export const getMatchHistoryByCompetition = createRequest(
  'matchHistory',
  'getMatchHistoryByCompetition',
  extractPayload<
    PageArgs & {id: string; type: string; playerId?: string},
    MatchHistory[] | undefined
  >(({id, type, playerId, ...pageArgs}) =>
    api.getMatchHistoryByCompetition({...toPageParams(pageArgs), id, type, playerId}),
  ),
);

/**
 * Takes page and size directly in `params`, without the conversion above.
 */
export const getMatchHistory = createRequest(
  'matchHistory',
  'getMatchHistory',
  extractPayload<{userId: string; params?: api.HistoryQuery}, MatchHistory[] | undefined>(
    ({userId, params}) => api.getMatchHistory(userId, params),
  ),
);
