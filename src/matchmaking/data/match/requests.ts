import type {AxiosResponse} from 'axios';
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {type ByMatch, matchApi} from './api';
import type {Match} from './types';

type Call<A, R> = (args: A) => Promise<AxiosResponse<{payload: R}>>;

/** Matches change by the second, so an answer is never taken for fresh. */
const request = <A, R = Match>(event: string, call: Call<A, R>) =>
  createRequest<A, R>('matches', event, extractPayload<A, R>(call), {
    defaultOptions: {staleTime: 0},
  });

type ByUser = ByMatch & {userId: string};

export const getMatch = request('getMatch', ({matchId}: ByMatch) => matchApi.getMatch(matchId));
export const getMatches = request('getMatches', matchApi.getMatches);
export const updateMatchState = request('updateMatchState', matchApi.updateMatchState);
export const updateMatchResults = request('updateMatchResults', matchApi.updateMatchResults);
export const replayMatchRounds = request('replayMatchRounds', matchApi.replayMatchRounds);
export const restartMatch = request('restartMatch', matchApi.restartMatch);
export const switchTeam = request('switchTeam', matchApi.switchTeam);
export const updateSpectators = request('updateSpectators', matchApi.updateSpectators);
export const pick = request('pick', ({matchId, userId}: ByUser) => matchApi.pick(matchId, userId));
export const confirmSubstitution = request('confirmSubstitution', matchApi.confirmSubstitution);
export const proposeSchedule = request('proposeSchedule', matchApi.proposeSchedule);
export const agreeSchedule = request('agreeSchedule', matchApi.agreeSchedule);
export const counterProposeSchedule = request(
  'counterProposeSchedule',
  matchApi.counterProposeSchedule,
);
export const proposeMatchResult = request('proposeMatchResult', matchApi.propose);
export const agreeMatchResult = request('agreeMatchResult', matchApi.agree);
export const rejectMatchResult = request('rejectMatchResult', matchApi.reject);
export const autoMatchResult = request('autoMatchResult', matchApi.auto);
export const checkInMatch = request('checkInMatch', ({matchId, userId}: ByUser) =>
  matchApi.checkIn(matchId, userId),
);
export const getCheckInStatus = request('getCheckInStatus', matchApi.getCheckInStatus);
