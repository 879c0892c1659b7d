/*
 * Builds the HTTP calls for leagues, their configuration and a user's placement, all on the
 * `/league` endpoint. The version is part of each path and differs between functions, so it can't
 * move into the shared endpoint.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const league = zelvanApi.createEndpoint('/league');

/**
 * Asks for camel case keys, unlike the other calls here.
 */
export const getUserLeagues = (userId: string) =>
  league.get(`/v2/user/${encodePathSegment(userId)}`, {convertResponseKeys: true});
export const getLeagueByMatchmaking = (
  matchmakingId: string,
  {userId, season}: {userId?: string; season?: number} = {},
) =>
  league.get(`/v2/leagueByMatchmaking/${encodePathSegment(matchmakingId)}`, {
    params: {user_id: userId, season},
  });
export const getLeagueConfig = (configId: string) =>
  league.get(`/v2/league/config/${encodePathSegment(configId)}`);
/**
 * Sends only the given changes, as a PATCH of the existing configuration.
 */
export const updateLeagueConfig = (configId: string, changes: object) =>
  league.patch(`/v1/league/config/${encodePathSegment(configId)}`, {...changes});
export const getPlacementByMatchmaking = ({matchmakingId}: {matchmakingId: string}) =>
  league.get(`/v1/placementByMatchmaking/${encodePathSegment(matchmakingId)}`);
/**
 * The order of the array sets the order of the path: `u1`, `hub` and `h1` give
 * `/v1/user/u1/hub/h1`.
 */
export const getUserLeaguePlacementByEntity = (
  userId: string,
  entityType: string,
  entityId: string,
) => league.get(`/v1/user/${[userId, entityType, entityId].map(encodePathSegment).join('/')}`);
export const dismissWelcomeLeagueByMatchmaking = (matchmakingId: string) =>
  league.post(`/v2/matchmaking/${encodePathSegment(matchmakingId)}/dismissWelcome`);
