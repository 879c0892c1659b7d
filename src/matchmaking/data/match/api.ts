/*
 * Maps the operations on matches to HTTP calls, grouped by the endpoint that serves them: reading,
 * check-in, captain picks, scheduling, admin actions and manual results. Methods put the match id
 * into the path and send the remaining data as the body or the query. They return the raw
 * response, so callers still have to take the match out of `payload`.
 */
import {RETRY_OFTEN} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import {resendUntilResponse} from '#/core/rest/resendUntilResponse';
import zelvanApi from '#/core/rest/zelvanApi';
import type {EntityType, Match, MatchState, Scores} from './types';

const matches = zelvanApi.createEndpoint('/match/v1/matches');
const checkIns = zelvanApi.createEndpoint('/match/v1/checkin');
const captainPicks = zelvanApi.createEndpoint('/match/v1/captain-pick');
const substitutions = zelvanApi.createEndpoint('/match/v1/substitution');
const schedules = zelvanApi.createEndpoint('/match/v1/schedule');
const match = zelvanApi.createEndpoint('/match/v2/match');
const matchActions = zelvanApi.createEndpoint('/match/v2/match-actions');
const manualResults = zelvanApi.createEndpoint('/match/v2/manual-result');

/**
 * Most calls that change a match answer with the changed match, hence the default.
 */
interface MatchResponse<T = Match> {
  payload: T;
}

export interface WithMatchId {
  matchId: string;
}

/**
 * The id of a match, and the fields to send to the match service. The fields are untyped, because
 * the service defines them.
 */
export type MatchChange = WithMatchId & Record<string, unknown>;

/**
 * Fields that are left out don't restrict the search. `state` accepts one state or several.
 */
export interface MatchesFilter {
  entityId?: string;
  entityType?: EntityType;
  round?: number;
  group?: number;
  showMyMatches?: boolean;
  state?: MatchState | readonly MatchState[];
  offset?: number;
  limit?: number;
}

/**
 * Ids go into paths through this function, so that an id stays a single path segment.
 */
const encodeId = encodePathSegment;

export const matchApi = {
  getMatch: (matchId: string) => match.get<MatchResponse>(encodeId(matchId)),
  // `flat` lets one state and a list take the same route: `'A'` is sent as `A`, and `['A', 'B']`
  // as `A,B`. A missing state stays undefined, and axios leaves such parameters out.
  getMatches: (filter: MatchesFilter) =>
    match.get<MatchResponse<Match[] | undefined>>('', {
      params: {...filter, state: filter.state && [filter.state].flat().join(',')},
    }),
  // Don't retry failed requests here, because the worker (`pollList`) does that.
  getUserMatches: ({userId, timeout}: {userId: string; timeout?: number}) =>
    matches.get('/groupByState', {params: {userId}, retries: 0, ...(timeout && {timeout})}),
  getMatchesCount: (params: object) => matches.get('/count', {params}),
  // With `indexes: null`, axios repeats the plain key for a list, as in `state=A&state=B`, instead
  // of adding brackets to it.
  getMatchesList: (params: object) =>
    matches.get('/list', {params, paramsSerializer: {indexes: null}}),
  getCountByEntity: (type: string, entityId: string) =>
    matches.get('/countByEntity', {params: {type, id: entityId}}),

  // Passes a function instead of a promise, so that the request can be sent anew. The same
  // check-in may therefore reach the service more than once.
  checkIn: (matchId: string, userId: string) =>
    resendUntilResponse(() =>
      checkIns.post<MatchResponse>(encodeId(matchId), {userId}, RETRY_OFTEN),
    ),
  getCheckInStatus: ({matchId}: WithMatchId) => checkIns.get<MatchResponse>(encodeId(matchId)),
  pick: (matchId: string, userId: string) =>
    captainPicks.post<MatchResponse>(`${encodeId(matchId)}/pick`, {userId}),
  // Sends the whole change, so `matchId` is in the body as well as in the path. The two schedule
  // proposals below do the same.
  confirmSubstitution: (change: MatchChange) =>
    substitutions.post<MatchResponse>(encodeId(change.matchId), change),

  proposeSchedule: (change: MatchChange) =>
    schedules.post<MatchResponse>(`${encodeId(change.matchId)}/propose`, change),
  agreeSchedule: ({matchId}: WithMatchId) =>
    schedules.post<MatchResponse>(`${encodeId(matchId)}/agree`),
  counterProposeSchedule: (change: MatchChange) =>
    schedules.post<MatchResponse>(`${encodeId(change.matchId)}/counter-propose`, change),

  // `team` is itself the body and replaces what is stored under `teamKey`.
  switchTeam: ({matchId, teamKey, team}: WithMatchId & {teamKey: string; team: unknown}) =>
    match.put<MatchResponse>(`${encodeId(matchId)}/team/${encodeId(teamKey)}`, team),
  updateSpectators: ({matchId, spectators}: WithMatchId & {spectators: unknown}) =>
    match.put<MatchResponse>(`${encodeId(matchId)}/spectators`, spectators),

  // Takes `matchId` out of the change, so that the body holds only the fields to apply.
  updateMatchState: ({matchId, ...change}: MatchChange) =>
    matchActions.post<MatchResponse>(`${encodeId(matchId)}/state`, change),
  // The round belongs to the path too. For match `m` and round 2, the change goes to `m/result/2`,
  // without `matchId` and `round` in the body.
  updateMatchResults: ({matchId, round, ...change}: MatchChange & {round: number | string}) =>
    matchActions.post<MatchResponse>(`${encodeId(matchId)}/result/${encodeId(round)}`, change),
  replayMatchRounds: ({matchId, ...change}: MatchChange) =>
    matchActions.post<MatchResponse>(`${encodeId(matchId)}/replay`, change),
  restartMatch: ({matchId}: WithMatchId) =>
    matchActions.post<MatchResponse>(`${encodeId(matchId)}/restart`),
  // The response type is left open, because the answer depends on the command and needn't be a
  // match.
  matchCommand: ({matchId, ...command}: MatchChange) =>
    matchActions.post(`${encodeId(matchId)}/command`, command),
  // Reads the log through the command route, so this is a POST although it asks for data.
  getMatchServerChatLog: (matchId: string) =>
    matchActions.post(`${encodeId(matchId)}/command`, {name: 'LIST_CHAT', params: {}}),

  // The list of scores is the body itself, without an object around it.
  propose: ({matchId, results}: WithMatchId & {results: Scores[]}) =>
    manualResults.post<MatchResponse>(`${encodeId(matchId)}/propose`, results),
  // Agreeing, like `reject` and `auto` below, sends no body: the match id alone identifies the
  // proposal.
  agree: ({matchId}: WithMatchId) =>
    manualResults.post<MatchResponse>(`${encodeId(matchId)}/agree`),
  reject: ({matchId}: WithMatchId) =>
    manualResults.post<MatchResponse>(`${encodeId(matchId)}/reject`),
  auto: ({matchId}: WithMatchId) => manualResults.post<MatchResponse>(`${encodeId(matchId)}/auto`),
};
