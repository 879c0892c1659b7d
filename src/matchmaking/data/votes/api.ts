import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {MatchDemocracy, Vote} from './types';

const votes = zelvanApi.createEndpoint('/democracy/v1/match');

export const matchDemocracyApi = {
  getMatchDemocracy: (matchId: string) =>
    votes.get<{payload?: MatchDemocracy}>(pathSegment(matchId)),
  castMatchVote: (matchId: string, vote: Vote) => votes.post(`${pathSegment(matchId)}/vote`, vote),
  getMatchDemocracyHistory: (matchId: string, entityType: string) =>
    votes.get<{payload?: unknown}>(`${pathSegment(matchId)}/history`, {params: {entityType}}),
};
