import {createRequest} from '#/core/requests/createRequest';
import {extractPayload, onlyRecord} from '#/core/rest/extract';
import {matchApi} from '#/matchmaking/data/match/api';
import type {MatchState} from '#/matchmaking/data/match/types';
import type {UserMatch} from './types';

export type MatchesByState = Partial<Record<MatchState, UserMatch[] | null>>;

export const getUserMatches = createRequest(
  'userMatches',
  'getUserMatches',
  extractPayload<{userId: string}, MatchesByState | undefined>(
    onlyRecord(({userId}) => matchApi.getUserMatches(userId)),
  ),
  {defaultOptions: {staleTime: 0}},
);
