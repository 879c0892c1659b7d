/*
 * Builds the HTTP calls for listing, linking and refreshing games and platforms. The functions
 * return the response promises, and `requests.ts` wraps these into Redux requests that extract the
 * payload. Calls go to two versions of the same service path, and ids are encoded before they
 * become part of a path. A successful response to a linking call only means that the operation has
 * started.
 */
import {trimObjectValues} from '#/core/payloads';
import type {CallOptions} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {GameOperation, Platform, WithPlatform} from './types';

/**
 * `v1` asks for converted response keys explicitly, while `v2` leaves that option at its default.
 */
const v1 = zelvanApi.createEndpoint('/account-integration/v1', {convertResponseKeys: true});
const v2 = zelvanApi.createEndpoint('/account-integration/v2');

const getPlatformPath = (platform: string) => `/platforms/${encodePathSegment(platform)}`;
const getGamePath = (game: string) => `/games/${encodePathSegment(game)}`;

export const getGames = ({params}: {params?: {filter?: string}} = {}) => v2.get('/games', {params});

export const getPlatform = ({platform}: WithPlatform) =>
  v1.get<{payload?: Platform}>(getPlatformPath(platform));
/**
 * Sends one request per platform in parallel and keeps the order of `platforms`. If one request
 * fails, `Promise.all` rejects, so the caller gets none of the platforms.
 */
export const getPlatformsApi = ({platforms}: {platforms: string[]}) =>
  Promise.all(platforms.map(platform => getPlatform({platform})));
export const registerPlatform = ({platform}: WithPlatform) =>
  v1.get(`${getPlatformPath(platform)}/register`);
export const refreshPlatform = ({platform}: WithPlatform) =>
  v1.get(`${getPlatformPath(platform)}/refresh`);
/**
 * Sends the reply of a platform's sign-in page to the service. The request isn't retried, because
 * each reply works only once.
 */
export const redirectPlatform = ({platform, ...reply}: WithPlatform & Record<string, unknown>) =>
  v1.get(`${getPlatformPath(platform)}/redirect`, {params: reply, retries: 0});
/**
 * `options` is spread last, so a `params` entry in it would replace the `params` argument.
 */
export const initiateFriendsCheck = (platform: string, params: object, options?: CallOptions) =>
  v2.post(`${getPlatformPath(platform)}/friends`, null, {params, ...options});

/** Links a game. `mergeType` is only set if a guest account is being merged. */
export function registerGame({game, params, mergeType}: GameOperation & {mergeType?: string}) {
  const body = trimObjectValues(params);
  // An empty `mergeType` counts as not set, which leads to a normal registration. `merge_type`
  // comes after the spread, so a form field with the same name can't replace it.
  return mergeType
    ? v2.post(`${getGamePath(game)}/merge`, {...body, merge_type: mergeType})
    : v1.post(`${getGamePath(game)}/register`, body);
}
/**
 * Unlike in `registerGame`, the values are sent as they are, and missing `params` become an empty
 * object.
 */
export const updateGameProfile = ({game, params = {}}: GameOperation) =>
  v1.post(`${getGamePath(game)}/updategameprofile`, params);
export const refreshGame = ({game}: GameOperation) => v1.post(`${getGamePath(game)}/refresh`, {});
export const refreshElo = ({game}: GameOperation) => v2.post(`${getGamePath(game)}/elo`, {});
export const importElo = ({game}: GameOperation) => v2.post(`${getGamePath(game)}/importelo`, {});
export const updateGameStats = ({game}: GameOperation) =>
  v2.post(`${getGamePath(game)}/update_stats`, {});
