/*
 * Wraps the calls of `matchApi` as request thunks of the `matches` domain. Reads go through
 * `createMatchRequest` and changes through `createMatchMutation`; both unwrap the response with
 * `extractPayload`, so callers deal with the payload and not with the Axios response. Most API
 * methods are passed as bare references, so they can't rely on `this` unless they are bound.
 */
import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {matchApi, type WithMatchId} from './api';
import type {Match} from './types';

/**
 * Describes the nesting that `extractPayload` is given: the body of the Axios response holds the
 * result under `payload`. `R` is the type of that inner value.
 */
type ApiCall<A, R> = (args: A) => Promise<AxiosResponse<{payload: R}>>;

/** Matches can change every second, so cached results are never considered fresh. */
const createMatchRequest = <A, R = Match>(event: string, apiCall: ApiCall<A, R>) =>
  createRequest<A, R>('matches', event, extractPayload<A, R>(apiCall), {
    defaultOptions: {staleTime: 0},
  });

/**
 * Sets no `staleTime`, unlike `createMatchRequest`.
 */
const createMatchMutation = <A, R = Match>(event: string, apiCall: ApiCall<A, R>) =>
  createMutation<A, R>('matches', event, extractPayload<A, R>(apiCall));

type MatchUserArgs = WithMatchId & {userId: string};

/**
 * Thunks take a single argument object, but `matchApi.getMatch` expects a bare id, so the arrow
 * function unpacks it. `pick` and `checkInMatch` do the same for two positional arguments, where
 * the match has to come before the user.
 */
export const getMatch = createMatchRequest('getMatch', ({matchId}: WithMatchId) =>
  matchApi.getMatch(matchId),
);
export const getMatches = createMatchRequest('getMatches', matchApi.getMatches);
export const updateMatchState = createMatchMutation('updateMatchState', matchApi.updateMatchState);
export const updateMatchResults = createMatchMutation(
  'updateMatchResults',
  matchApi.updateMatchResults,
);
export const replayMatchRounds = createMatchMutation(
  'replayMatchRounds',
  matchApi.replayMatchRounds,
);
export const restartMatch = createMatchMutation('restartMatch', matchApi.restartMatch);
export const switchTeam = createMatchMutation('switchTeam', matchApi.switchTeam);
export const updateSpectators = createMatchMutation('updateSpectators', matchApi.updateSpectators);
export const pick = createMatchMutation('pick', ({matchId, userId}: MatchUserArgs) =>
  matchApi.pick(matchId, userId),
);
export const confirmSubstitution = createMatchMutation(
  'confirmSubstitution',
  matchApi.confirmSubstitution,
);
export const proposeSchedule = createMatchMutation('proposeSchedule', matchApi.proposeSchedule);
export const agreeSchedule = createMatchMutation('agreeSchedule', matchApi.agreeSchedule);
export const counterProposeSchedule = createMatchMutation(
  'counterProposeSchedule',
  matchApi.counterProposeSchedule,
);
export const proposeMatchResult = createMatchMutation('proposeMatchResult', matchApi.propose);
export const agreeMatchResult = createMatchMutation('agreeMatchResult', matchApi.agree);
export const rejectMatchResult = createMatchMutation('rejectMatchResult', matchApi.reject);
export const autoMatchResult = createMatchMutation('autoMatchResult', matchApi.auto);
export const checkInMatch = createMatchMutation(
  'checkInMatch',
  ({matchId, userId}: MatchUserArgs) => matchApi.checkIn(matchId, userId),
);
/**
 * Reads the status without changing it, so it is a request with `staleTime` 0 and not a mutation
 * like `checkInMatch`.
 */
export const getCheckInStatus = createMatchRequest('getCheckInStatus', matchApi.getCheckInStatus);
