import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {clientTimeNow} from '#/core/time/clock';
import type {MatchHistory} from '../types';
import * as api from './api';
import {type Paged, toPage} from './requests';

const DOMAIN = 'userMatchHistory';

export interface OfUser extends Paged {
  userId: string;
}

export interface OfGames extends OfUser {
  gameIds?: readonly string[];
}

type Answer = MatchHistory[] | undefined;

function fetchLastYear({userId, gameIds, ...paged}: OfGames) {
  const to = new Date(clientTimeNow());
  const from = new Date(to);
  from.setFullYear(to.getFullYear() - 1);
  return api.getMatchHistory(userId, {...toPage(paged), from, to, gameIds});
}

export const getMatchHistory = createRequest(
  DOMAIN,
  'getMatchHistory',
  extractPayload<OfUser, Answer>(fetchLastYear),
);

export const getMatchHistoryByGameIds = createRequest(
  DOMAIN,
  'getMatchHistoryByGameIds',
  extractPayload<OfGames, Answer>(fetchLastYear),
);

export const getMatchHistoryByCompetition = createRequest(
  DOMAIN,
  'getMatchHistoryByCompetition',
  extractPayload<OfUser & {id: string; type: string}, Answer>(({userId, id, type, ...paged}) =>
    api.getMatchHistoryByCompetition({...toPage(paged), playerId: userId, id, type}),
  ),
);
