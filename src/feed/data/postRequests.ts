/*
 * Defines the feed's server calls as request thunks and registers them in one domain that tracks
 * their status. A thunk takes a single args object, calls the API, unwraps `data` and, where a
 * mapping is given, normalizes it, so the success action carries the mapped form. `happenings.ts`
 * relies on both: it reads the args from the action's meta and takes the payload as the answer.
 */
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import type {RequestThunk} from '#/core/requests/types';
import * as api from './api';
import {normalizePost, normalizePosts} from './normalize';
import type {RepostPayload} from './socialActions';
import type {CommentRef, PostsResponse} from './types';

/**
 * Used for both the thunks and the domain that tracks them, so change it in one place.
 */
const DOMAIN = 'posts_next';

/**
 * The outer call picks the kind of request, and the inner one describes a single endpoint. `map`
 * runs inside the async callback, so an error thrown while normalizing rejects it just as a failed
 * API call does. Without `map`, `R` defaults to `D` and the data passes through unchanged.
 */
const makeRequestFactory =
  (create: typeof createMutation) =>
  <A, D, R = D>(
    event: string,
    callApi: (args: A) => Promise<{data: D}>,
    map: (data: D) => R = data => data as unknown as R,
  ) =>
    create<A, R>(DOMAIN, event, async args => map((await callApi(args)).data));
/**
 * For calls that load data. Calls that change something on the server use `createPostMutation`.
 */
const createPostRequest = makeRequestFactory(createRequest);
const createPostMutation = makeRequestFactory(createMutation);

/**
 * A missing or empty list becomes null instead of an empty normalized page, so code that reads a
 * page has to accept null.
 */
const normalizePage = ({results}: PostsResponse) =>
  results?.length ? normalizePosts(results) : null;
/**
 * Adapts an API function that takes a bare ID to the single args object of a thunk: `{postId:
 * 'p1'}` calls `callApi('p1')`.
 */
const withPostId =
  <R>(callApi: (id: string) => R) =>
  ({postId}: {postId: string}) =>
    callApi(postId);
/**
 * Does the same for comments. The post's ID is passed first, then the comment's.
 */
const withCommentRef =
  <R>(callApi: (postId: string, id: string) => R) =>
  ({postId, commentId}: CommentRef) =>
    callApi(postId, commentId);

/**
 * The requests of `socialActions` as thunks. Use `socialActions` in screens, because these thunks
 * don't prevent duplicate posts and don't update the stored posts and comments.
 */
export const postRequests = {
  getPosts: createPostRequest('getPosts', api.getPosts, normalizePage),
  getPost: createPostRequest('getPost', ({id}: {id: string}) => api.getPost(id), normalizePost),
  getComments: createPostRequest('getComments', api.getComments, normalizePage),
  getEngagementProfiles: createPostRequest('getEngagementProfiles', api.getEngagementProfiles),
  getCreatorProfiles: createPostRequest('getCreatorProfiles', api.getProfilesV2),
  createPost: createPostMutation('createPost', api.createPost, normalizePost),
  removePost: createPostMutation('removePost', withPostId(api.removePost)),
  pinPost: createPostMutation('pinPost', withPostId(api.pinPost)),
  unpinPost: createPostMutation('unpinPost', withPostId(api.unpinPost)),
  reportPost: createPostMutation('reportPost', api.reportPost),
  changePostObjectionableStatus: createPostMutation(
    'changePostObjectionableStatus',
    api.changePostObjectionableStatus,
  ),
  repost: createPostMutation('repost', (args: RepostPayload) => api.repost(args)),
  removeRepost: createPostMutation('removeRepost', (args: RepostPayload) => api.removeRepost(args)),
  createComment: createPostMutation('createComment', api.createComment, normalizePost),
  removeComment: createPostMutation('removeComment', withCommentRef(api.removeComment)),
  pinComment: createPostMutation('pinComment', withCommentRef(api.pinComment)),
  unpinComment: createPostMutation('unpinComment', withCommentRef(api.unpinComment)),
  changeCommentVisibilityStatus: createPostMutation(
    'changeCommentVisibilityStatus',
    api.patchCommentVisibilityStatus,
  ),
  createEngagement: createPostMutation('createEngagement', api.engage),
  deleteEngagement: createPostMutation('deleteEngagement', api.deleteEngagement),
};

/** Stores the status of these requests, but not their responses. */
export const posts_next = (
  Object.values(postRequests) as unknown as RequestThunk<unknown, unknown>[]
).reduce(
  (domain, thunk) => domain.addRequest(thunk, {success: false}),
  createDomain(DOMAIN, createEntitiesState<never>()),
);
