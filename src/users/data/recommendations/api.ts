import type {CallOptions} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {PageArgs} from '../search/types';

const asSent = zelvanApi.createEndpoint('/recommender/v1');
const camelized = zelvanApi.createEndpoint('/recommender/v1', {convertResponseKeys: true});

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

const mutual = ({guids, sort, offset, limit, type}: MutualQuery) => ({
  params: {guids: guids.join(','), sort, offset, limit, type},
});

export const getRecommendationsByType = ({type, ...params}: {type: string} & Query) =>
  asSent.get(`/recommendations/${encodePathSegment(type)}`, {params});
export const getRecommendationsFeatured = ({type, ...query}: FeaturedQuery) =>
  asSent.get('/recommendations/featured', {
    params: {...query, type: Array.isArray(type) ? type.join(',') : undefined},
  });
export const getRecommendedFollowships = (params: object) =>
  asSent.get('/recommendations/followships', {params});
export const getRecommendedFriends = (params: PageArgs) =>
  asSent.get('/recommendations/users', {params});
export const deleteRecommendation = ({type, entityId}: {type: string; entityId: string}) =>
  asSent.delete(`/recommendations/${encodePathSegment(type)}/${encodePathSegment(entityId)}`);

export const getFollowersOf = ({
  userId,
  entityId = '',
  params,
}: Partial<WithUserId> & {entityId?: string; params?: Query}) =>
  asSent.get(`/followersOf/${encodePathSegment(userId || entityId)}`, {params});
export const getUserFollowing = ({userId, params}: WithUserId & {params?: Query}) =>
  camelized.get(`/followedBy/${encodePathSegment(userId)}`, {params});

export const getMyFriends = (params: Query) => camelized.get('/friends', {params});
export const getMyFriendsLegacy = (params: Query) => asSent.get('/friends', {params});
export const getUserFriends = ({userId, ...params}: WithUserId & Query) =>
  camelized.get(`/friends/${encodePathSegment(userId)}`, {params});
export const getUserMutualFriends = ({userId, ...params}: WithUserId & Query) =>
  camelized.get(`/friends/${encodePathSegment(userId)}/mutual`, {params});
export const getMutualFriends = (query: MutualQuery) =>
  camelized.get('/friends/mutual/count', mutual(query));
export const getHubMutualFriends = (query: MutualQuery) =>
  asSent.get('/hubs/mutual/count', mutual(query));
export const getMutualFriendsCountLegacy = (guids: unknown, options: CallOptions = {}) =>
  asSent.get('/friends/mutual/count', {...options, params: {...options.params, guids}});
