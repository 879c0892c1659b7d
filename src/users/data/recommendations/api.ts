/*
 * Builds the calls to the recommender service: recommendations, followers, friends and mutual
 * friends. Two endpoints share one base path and differ only in whether they convert the keys of
 * responses, so the choice of endpoint decides which key format the caller gets. IDs and types
 * that become part of a path go through `encodePathSegment`, while the other arguments are sent as
 * query parameters.
 */
import type {CallOptions} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {PageArgs} from '../search/types';

const endpoint = zelvanApi.createEndpoint('/recommender/v1');
const camelCaseEndpoint = zelvanApi.createEndpoint('/recommender/v1', {convertResponseKeys: true});

type Query = Record<string, unknown>;

interface WithUserId {
  userId: string;
}

export interface FeaturedQuery extends PageArgs {
  game?: string;
  type?: readonly string[];
  region?: string;
  country?: string;
}

interface MutualQuery extends PageArgs {
  guids: readonly string[];
  sort?: string;
  type?: string;
}

/**
 * Sends the GUIDs as one comma-separated value: ['a', 'b'] becomes 'a,b'. Only the fields listed
 * here reach the server.
 */
const createMutualParams = ({guids, sort, offset, limit, type}: MutualQuery) => ({
  params: {guids: guids.join(','), sort, offset, limit, type},
});

export const getRecommendationsByType = ({type, ...params}: {type: string} & Query) =>
  endpoint.get(`/recommendations/${encodePathSegment(type)}`, {params});
/**
 * `type` is taken out of the query and added again as text, so ['a', 'b'] is sent as 'a,b'.
 * Without a list, it stays undefined.
 */
export const getRecommendationsFeatured = ({type, ...query}: FeaturedQuery) =>
  endpoint.get('/recommendations/featured', {
    params: {...query, type: Array.isArray(type) ? type.join(',') : undefined},
  });
export const getRecommendedFollowships = (params: object) =>
  endpoint.get('/recommendations/followships', {params});
export const getRecommendedFriends = (params: PageArgs) =>
  endpoint.get('/recommendations/users', {params});
export const deleteRecommendation = ({type, entityId}: {type: string; entityId: string}) =>
  endpoint.delete(`/recommendations/${encodePathSegment(type)}/${encodePathSegment(entityId)}`);

/**
 * `userId` takes precedence, and `entityId` is used only if `userId` is missing or empty.
 */
export const getFollowersOf = ({
  userId,
  entityId = '',
  params,
}: Partial<WithUserId> & {entityId?: string; params?: Query}) =>
  endpoint.get(`/followersOf/${encodePathSegment(userId || entityId)}`, {params});
/**
 * The query parameters must be inside `params` here. `getUserFriends` instead sends every argument
 * except `userId` as a parameter.
 */
export const getUserFollowing = ({userId, params}: WithUserId & {params?: Query}) =>
  camelCaseEndpoint.get(`/followedBy/${encodePathSegment(userId)}`, {params});

export const getMyFriends = (params: Query) => camelCaseEndpoint.get('/friends', {params});
/**
 * Requests the same path as `getMyFriends`, but doesn't convert the response keys.
 */
export const getMyFriendsLegacy = (params: Query) => endpoint.get('/friends', {params});
export const getUserFriends = ({userId, ...params}: WithUserId & Query) =>
  camelCaseEndpoint.get(`/friends/${encodePathSegment(userId)}`, {params});
export const getUserMutualFriends = ({userId, ...params}: WithUserId & Query) =>
  camelCaseEndpoint.get(`/friends/${encodePathSegment(userId)}/mutual`, {params});
export const getMutualFriends = (query: MutualQuery) =>
  camelCaseEndpoint.get('/friends/mutual/count', createMutualParams(query));
export const getHubMutualFriends = (query: MutualQuery) =>
  endpoint.get('/hubs/mutual/count', createMutualParams(query));
/**
 * Sends `guids` as given, without joining them. They are spread last, so they replace any `guids`
 * in `options.params`, while the other parameters and options are kept.
 */
export const getMutualFriendsCountLegacy = (guids: unknown, options: CallOptions = {}) =>
  endpoint.get('/friends/mutual/count', {...options, params: {...options.params, guids}});
