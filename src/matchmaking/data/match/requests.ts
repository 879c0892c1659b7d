import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {matchApi, type WithMatchId} from './api';
import type {Match} from './types';

type Call<A, R> = (args: A) => Promise<AxiosResponse<{payload: R}>>;

/** Matches change by the second, so an answer is never taken for fresh. */
const request = <A, R = Match>(event: string, call: Call<A, R>) =>
  createRequest<A, R>('matches', event, extractPayload<A, R>(call), {
    defaultOptions: {staleTime: 0},
  });

const write = <A, R = Match>(event: string, call: Call<A, R>) =>
  createMutation<A, R>('matches', event, extractPayload<A, R>(call));

type MatchUserArgs = WithMatchId & {userId: string};

export const getMatch = request('getMatch', ({matchId}: WithMatchId) => matchApi.getMatch(matchId));
export const getMatches = request('getMatches', matchApi.getMatches);
export const updateMatchState = write('updateMatchState', matchApi.updateMatchState);
export const updateMatchResults = write('updateMatchResults', matchApi.updateMatchResults);
export const replayMatchRounds = write('replayMatchRounds', matchApi.replayMatchRounds);
export const restartMatch = write('restartMatch', matchApi.restartMatch);
export const switchTeam = write('switchTeam', matchApi.switchTeam);
export const updateSpectators = write('updateSpectators', matchApi.updateSpectators);
export const pick = write('pick', ({matchId, userId}: MatchUserArgs) =>
  matchApi.pick(matchId, userId),
);
export const confirmSubstitution = write('confirmSubstitution', matchApi.confirmSubstitution);
export const proposeSchedule = write('proposeSchedule', matchApi.proposeSchedule);
export const agreeSchedule = write('agreeSchedule', matchApi.agreeSchedule);
export const counterProposeSchedule = write(
  'counterProposeSchedule',
  matchApi.counterProposeSchedule,
);
export const proposeMatchResult = write('proposeMatchResult', matchApi.propose);
export const agreeMatchResult = write('agreeMatchResult', matchApi.agree);
export const rejectMatchResult = write('rejectMatchResult', matchApi.reject);
export const autoMatchResult = write('autoMatchResult', matchApi.auto);
export const checkInMatch = write('checkInMatch', ({matchId, userId}: MatchUserArgs) =>
  matchApi.checkIn(matchId, userId),
);
export const getCheckInStatus = request('getCheckInStatus', matchApi.getCheckInStatus);
