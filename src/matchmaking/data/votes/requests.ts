/*
 * Defines the request that loads a match's vote and the mutation that casts a choice.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {matchDemocracyApi} from './api';
import type {MatchDemocracy, Vote} from './types';

export const getMatchDemocracy = createRequest(
  'matchDemocracies',
  'getMatchDemocracy',
  extractPayload<{matchId: string}, MatchDemocracy | undefined>(({matchId}) =>
    matchDemocracyApi.getMatchDemocracy(matchId),
  ),
  {defaultOptions: {staleTime: 0}},
);

/**
 * Only the fields besides `matchId` form the request body. The worker later reads `ticket` and
 * `entity` from the action's arguments to find the chosen candidate.
 */
export const voteMatchDemocracy = createMutation(
  'matchDemocracies',
  'voteMatchDemocracy',
  extractPayload(({matchId, ...vote}: Vote & {matchId: string}) =>
    matchDemocracyApi.castMatchVote(matchId, vote),
  ),
);
