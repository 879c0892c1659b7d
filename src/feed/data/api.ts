import type {CallOptions} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import type * as T from './types';

const v1 = zelvanApi.createEndpoint('/post/v1');
const v2 = zelvanApi.createEndpoint('/post/v2');
const engagements = zelvanApi.createEndpoint('/engagement/v1');
const socialGraph = zelvanApi.createEndpoint('/social-graph/v1');

const post = (id: string) => `/posts/${encodePathSegment(id)}`;
const comment = (postId: string, id: string) => `${post(postId)}/comments/${encodePathSegment(id)}`;
const user = (id: string) => `/users/${encodePathSegment(id)}`;

export type Changed = {id: string; profile?: T.ProfileRef};
export type Marking = {postId: string; objectionable: boolean};
export type Hiding = T.CommentRef & {status: string};
export type FilterSetting = {userId: string; filterSensitiveContent: boolean};

export const getPosts = (params: T.PostsQuery, options?: CallOptions) =>
  v1.get<T.SentPage>('/posts', {params, ...options});
export const getPost = (id: string) => v1.get<T.SentItem>(post(id), {params: {id}});
export const getPostStats = (id: string) => v1.get<T.PostStats>(`${post(id)}/stats`);
export const createPost = (written: T.NewPost) => v1.post<T.SentItem>('/posts', written);
export const removePost = (id: string) => v1.delete<Changed>(post(id));
export const pinPost = (id: string) => v1.patch<Changed>(post(id), {pin: true});
export const unpinPost = (id: string) => v1.patch<Changed>(post(id), {pin: false});
export const changePostObjectionableStatus = ({postId, objectionable}: Marking) =>
  v1.patch(post(postId), {objectionable});
export const repost = ({postId, repostProfile: profile}: T.Repost) =>
  v1.post(`${post(postId)}/repost`, {profile});
export const removeRepost = ({postId, repostProfile: profile}: T.Repost) =>
  v1.delete(`${post(postId)}/repost`, {data: {profile}});
export const reportPost = ({entityId: id, entityType: type, reason}: T.Report) =>
  v1.post('/report', {entity: {id, type}, reason});

export const getComments = ({postId, ...params}: T.CommentsQuery, options?: CallOptions) =>
  v1.get<T.SentPage>(`${post(postId)}/comments`, {params, ...options});
export const createComment = ({id, ...written}: T.NewComment) =>
  v1.post<T.SentItem>(`${post(id)}/comments`, written);
export const removeComment = (postId: string, id: string) =>
  v1.delete<Changed>(comment(postId, id));
export const pinComment = (postId: string, id: string) =>
  v1.patch<Changed>(comment(postId, id), {pin: true});
export const unpinComment = (postId: string, id: string) =>
  v1.patch(comment(postId, id), {pin: false});
export const patchCommentVisibilityStatus = ({postId, commentId, status}: Hiding) =>
  v1.patch(comment(postId, commentId), {status});

export const getEngagementProfiles = ({post_id}: {post_id: string}) =>
  v1.get<T.SentReposters>('/profiles', {params: {post_id, action: 'repost'}});
export const getProfilesV2 = () => v2.get<T.SentOwnProfiles>('/profiles');
export const getUserContentPreferences = ({userId}: {userId: string}) =>
  v1.get<{filter_sensitive_content?: boolean}>(user(userId));
export const updateUserContentPreferences = ({userId, filterSensitiveContent}: FilterSetting) =>
  v1.patch(user(userId), {filter_sensitive_content: filterSensitiveContent});

export const engage = (engagement: T.Engagement) => engagements.post('/engagements', engagement);
export const deleteEngagement = (data: T.Engagement) => engagements.delete('/engagements', {data});
export const getEngagements = (
  params: T.PageQuery & {entity_id: string; entity_type: string; type: string},
) => engagements.get('/engagements', {params});
export const deleteInteraction = (data: object) => engagements.delete('/interactions', {data});

export const relationships = (query: {platform: string}, options: CallOptions = {}) =>
  socialGraph.get<{payload?: (SocialProfile & {identifier?: string})[]; total_count?: number}>(
    `/relationships/${encodePathSegment(query.platform)}`,
    {...options, params: {...query, ...options.params}},
  );
