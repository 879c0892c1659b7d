/*
 * Creates the requests that load a user's match history, either for the past year or for one
 * competition. The two requests for the past year share a fetcher but must stay separate, because
 * the slice stores their matches under different ids: "user|match" without a game filter and
 * "user|games|match" with one.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';
import type {MatchHistory} from '../types';
import * as api from './api';
import {type PageArgs, toPageParams} from './requests';

const DOMAIN = 'userMatchHistory';

export interface UserHistoryArgs extends PageArgs {
  userId: string;
}

export interface UserGamesHistoryArgs extends UserHistoryArgs {
  gameIds?: readonly string[];
}

type MatchHistoryResponse = MatchHistory[] | undefined;

function fetchLastYear({userId, gameIds, ...pageArgs}: UserGamesHistoryArgs) {
  const from = new Date(clientTimeNow());
  // On February 29, this rolls over to March 1 of the previous year.
  from.setFullYear(from.getFullYear() - 1);
  // Add a day, because the phone's clock might be hours behind. Otherwise, the latest matches would
  // be missing.
  const to = new Date(clientTimeNow() + IN_MILLISECONDS.ONE_DAY);
  // `getMatchHistory` has no `gameIds` in its arguments, so the filter is undefined there.
  return api.getMatchHistory(userId, {...toPageParams(pageArgs), from, to, gameIds});
}

export const getMatchHistory = createRequest(
  DOMAIN,
  'getMatchHistory',
  extractPayload<UserHistoryArgs, MatchHistoryResponse>(fetchLastYear),
);

export const getMatchHistoryByGameIds = createRequest(
  DOMAIN,
  'getMatchHistoryByGameIds',
  extractPayload<UserGamesHistoryArgs, MatchHistoryResponse>(fetchLastYear),
);

/**
 * Unlike the requests above, this one sends no time range.
 */
export const getMatchHistoryByCompetition = createRequest(
  DOMAIN,
  'getMatchHistoryByCompetition',
  extractPayload<UserHistoryArgs & {id: string; type: string}, MatchHistoryResponse>(
    ({userId, id, type, ...pageArgs}) =>
      api.getMatchHistoryByCompetition({...toPageParams(pageArgs), playerId: userId, id, type}),
  ),
);
