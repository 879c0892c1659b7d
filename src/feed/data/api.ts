/*
 * Maps feed operations to REST calls on four endpoints: two versions of the post API, engagements
 * and the social graph. Each function reshapes its arguments into a path, query or body and
 * returns the client's result directly, so callers handle failures. The path helpers are shared,
 * which keeps reads and changes of one post or comment on the same route.
 */
import type {CallOptions} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import type * as T from './types';

const v1 = zelvanApi.createEndpoint('/post/v1');
const v2 = zelvanApi.createEndpoint('/post/v2');
const engagementsEndpoint = zelvanApi.createEndpoint('/engagement/v1');
const socialGraphEndpoint = zelvanApi.createEndpoint('/social-graph/v1');

/**
 * IDs are encoded here, so callers pass them raw. Encoding them beforehand would encode them
 * twice.
 */
const getPostPath = (id: string) => `/posts/${encodePathSegment(id)}`;
/**
 * Builds on the post path, so a comment can only be addressed together with the ID of its post.
 */
const getCommentPath = (postId: string, id: string) =>
  `${getPostPath(postId)}/comments/${encodePathSegment(id)}`;
const getUserPath = (id: string) => `/users/${encodePathSegment(id)}`;

export type ChangedItem = {id: string; profile?: T.ProfileRef};
export type ObjectionableChange = {postId: string; objectionable: boolean};
export type CommentStatusChange = T.CommentRef & {status: string};
export type ContentFilterChange = {userId: string; filterSensitiveContent: boolean};

/**
 * `options` is spread last, so `params` inside it would replace the whole query instead of being
 * merged into it.
 */
export const getPosts = (params: T.PostsQuery, options?: CallOptions) =>
  v1.get<T.PostsResponse>('/posts', {params, ...options});
/**
 * The ID is sent twice, in the path and as a query parameter.
 */
export const getPost = (id: string) => v1.get<T.PostResponse>(getPostPath(id), {params: {id}});
export const getPostStats = (id: string) => v1.get<T.PostStats>(`${getPostPath(id)}/stats`);
export const createPost = (newPost: T.NewPost) => v1.post<T.PostResponse>('/posts', newPost);
export const removePost = (id: string) => v1.delete<ChangedItem>(getPostPath(id));
/**
 * Pinning and unpinning patch the same route and differ only in the boolean.
 */
export const pinPost = (id: string) => v1.patch<ChangedItem>(getPostPath(id), {pin: true});
export const unpinPost = (id: string) => v1.patch<ChangedItem>(getPostPath(id), {pin: false});
export const changePostObjectionableStatus = ({postId, objectionable}: ObjectionableChange) =>
  v1.patch(getPostPath(postId), {objectionable});
export const repost = ({postId, repostProfile: profile}: T.Repost) =>
  v1.post(`${getPostPath(postId)}/repost`, {profile});
/**
 * A DELETE call takes its body through `data`. The profile has to be in it, as the path names only
 * the post.
 */
export const removeRepost = ({postId, repostProfile: profile}: T.Repost) =>
  v1.delete(`${getPostPath(postId)}/repost`, {data: {profile}});
/**
 * The flat `entityId` and `entityType` become a nested `entity`, so one route serves reports on
 * different types, such as comments.
 */
export const reportPost = ({entityId: id, entityType: type, reason}: T.Report) =>
  v1.post('/report', {entity: {id, type}, reason});

/**
 * `postId` goes into the path and is taken out of the query; the remaining fields, such as
 * `offset` and `limit`, are sent as parameters.
 */
export const getComments = ({postId, ...params}: T.CommentsQuery, options?: CallOptions) =>
  v1.get<T.PostsResponse>(`${getPostPath(postId)}/comments`, {params, ...options});
/**
 * `id` is the ID of the post that is commented on, not of the new comment. It is removed from the
 * body.
 */
export const createComment = ({id, ...newComment}: T.NewComment) =>
  v1.post<T.PostResponse>(`${getPostPath(id)}/comments`, newComment);
/**
 * The order of the arguments matters beyond this call: `commentsReducer` reads the comment ID from
 * the second position.
 */
export const removeComment = (postId: string, id: string) =>
  v1.delete<ChangedItem>(getCommentPath(postId, id));
export const pinComment = (postId: string, id: string) =>
  v1.patch<ChangedItem>(getCommentPath(postId, id), {pin: true});
export const unpinComment = (postId: string, id: string) =>
  v1.patch(getCommentPath(postId, id), {pin: false});
export const patchCommentVisibilityStatus = ({postId, commentId, status}: CommentStatusChange) =>
  v1.patch(getCommentPath(postId, commentId), {status});

/**
 * The fixed `action` limits the result to profiles that reposted the post.
 */
export const getEngagementProfiles = ({post_id}: {post_id: string}) =>
  v1.get<T.RepostersResponse>('/profiles', {params: {post_id, action: 'repost'}});
export const getProfilesV2 = () => v2.get<T.OwnProfilesResponse>('/profiles');
export const getUserContentPreferences = ({userId}: {userId: string}) =>
  v1.get<{filter_sensitive_content?: boolean}>(getUserPath(userId));
/**
 * Translates the camel-case setting to the snake-case field that `getUserContentPreferences`
 * reads.
 */
export const updateUserContentPreferences = ({
  userId,
  filterSensitiveContent,
}: ContentFilterChange) =>
  v1.patch(getUserPath(userId), {filter_sensitive_content: filterSensitiveContent});

export const engage = (engagement: T.Engagement) =>
  engagementsEndpoint.post('/engagements', engagement);
/**
 * Takes the same engagement object as `engage`, sent as the body, since the path contains no ID.
 */
export const deleteEngagement = (data: T.Engagement) =>
  engagementsEndpoint.delete('/engagements', {data});
export const getEngagements = (
  params: T.PageQuery & {entity_id: string; entity_type: string; type: string},
) => engagementsEndpoint.get('/engagements', {params});
export const deleteInteraction = (data: object) =>
  engagementsEndpoint.delete('/interactions', {data});

/**
 * `platform` is used in the path and also stays in the query. Here the parameters are merged, and
 * those in `options` win: `{platform: 'x'}` with `{params: {limit: 5}}` sends both.
 */
export const relationships = (query: {platform: string}, options: CallOptions = {}) =>
  socialGraphEndpoint.get<{
    payload?: (SocialProfile & {identifier?: string})[];
    total_count?: number;
  }>(`/relationships/${encodePathSegment(query.platform)}`, {
    ...options,
    params: {...query, ...options.params},
  });
