import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';
import type {MatchHistory} from '../types';
import * as api from './api';
import {type Paged, toPage} from './requests';

const DOMAIN = 'userMatchHistory';

export interface UserHistoryArgs extends Paged {
  userId: string;
}

export interface UserGamesHistoryArgs extends UserHistoryArgs {
  gameIds?: readonly string[];
}

type Answer = MatchHistory[] | undefined;

function fetchLastYear({userId, gameIds, ...paged}: UserGamesHistoryArgs) {
  const from = new Date(clientTimeNow());
  from.setFullYear(from.getFullYear() - 1);
  // The phone's clock may be hours behind, and a match that has just ended still counts.
  const to = new Date(clientTimeNow() + IN_MILLISECONDS.ONE_DAY);
  return api.getMatchHistory(userId, {...toPage(paged), from, to, gameIds});
}

export const getMatchHistory = createRequest(
  DOMAIN,
  'getMatchHistory',
  extractPayload<UserHistoryArgs, Answer>(fetchLastYear),
);

export const getMatchHistoryByGameIds = createRequest(
  DOMAIN,
  'getMatchHistoryByGameIds',
  extractPayload<UserGamesHistoryArgs, Answer>(fetchLastYear),
);

export const getMatchHistoryByCompetition = createRequest(
  DOMAIN,
  'getMatchHistoryByCompetition',
  extractPayload<UserHistoryArgs & {id: string; type: string}, Answer>(
    ({userId, id, type, ...paged}) =>
      api.getMatchHistoryByCompetition({...toPage(paged), playerId: userId, id, type}),
  ),
);
