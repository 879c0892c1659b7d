/*
 * Builds the REST calls that read a match's vote, cast a choice in it and read its history. The
 * request modules wrap these functions and take `payload` out of the responses.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {MatchDemocracy, Vote} from './types';

const votes = zelvanApi.createEndpoint('/democracy/v1/match');

export const matchDemocracyApi = {
  getMatchDemocracy: (matchId: string) =>
    votes.get<{payload?: MatchDemocracy}>(encodePathSegment(matchId)),
  castMatchVote: (matchId: string, vote: Vote) =>
    votes.post(`${encodePathSegment(matchId)}/vote`, vote),
  getMatchDemocracyHistory: (matchId: string, entityType: string) =>
    votes.get<{payload?: unknown}>(`${encodePathSegment(matchId)}/history`, {params: {entityType}}),
};
