import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import type {RequestThunk} from '#/core/requests/types';
import * as api from './api';
import {normalizePost, normalizePosts} from './normalize';
import type {Reposted} from './socialActions';
import type {CommentRef, SentPage} from './types';

const DOMAIN = 'posts_next';

const declareBy =
  (create: typeof createMutation) =>
  <A, D, R = D>(
    event: string,
    call: (args: A) => Promise<{data: D}>,
    map: (data: D) => R = data => data as unknown as R,
  ) =>
    create<A, R>(DOMAIN, event, async args => map((await call(args)).data));
const read = declareBy(createRequest);
const write = declareBy(createMutation);

const page = ({results}: SentPage) => (results?.length ? normalizePosts(results) : null);
const ofPost =
  <R>(call: (id: string) => R) =>
  ({postId}: {postId: string}) =>
    call(postId);
const ofComment =
  <R>(call: (postId: string, id: string) => R) =>
  ({postId, commentId}: CommentRef) =>
    call(postId, commentId);

/**
 * The calls of `socialActions` as commands. No screen sends these, and no other slice follows them: a
 * post or a comment of theirs would go past `writeOnce.ts`, and might stand twice.
 */
export const postRequests = {
  getPosts: read('getPosts', api.getPosts, page),
  getPost: read('getPost', ({id}: {id: string}) => api.getPost(id), normalizePost),
  getComments: read('getComments', api.getComments, page),
  getEngagementProfiles: read('getEngagementProfiles', api.getEngagementProfiles),
  getCreatorProfiles: read('getCreatorProfiles', api.getProfilesV2),
  createPost: write('createPost', api.createPost, normalizePost),
  removePost: write('removePost', ofPost(api.removePost)),
  pinPost: write('pinPost', ofPost(api.pinPost)),
  unpinPost: write('unpinPost', ofPost(api.unpinPost)),
  reportPost: write('reportPost', api.reportPost),
  changePostObjectionableStatus: write(
    'changePostObjectionableStatus',
    api.changePostObjectionableStatus,
  ),
  repost: write('repost', (args: Reposted) => api.repost(args)),
  removeRepost: write('removeRepost', (args: Reposted) => api.removeRepost(args)),
  createComment: write('createComment', api.createComment, normalizePost),
  removeComment: write('removeComment', ofComment(api.removeComment)),
  pinComment: write('pinComment', ofComment(api.pinComment)),
  unpinComment: write('unpinComment', ofComment(api.unpinComment)),
  changeCommentVisibilityStatus: write(
    'changeCommentVisibilityStatus',
    api.patchCommentVisibilityStatus,
  ),
  createEngagement: write('createEngagement', api.engage),
  deleteEngagement: write('deleteEngagement', api.deleteEngagement),
};

/** Holds how those commands went, and no records. */
export const posts_next = (
  Object.values(postRequests) as unknown as RequestThunk<unknown, unknown>[]
).reduce(
  (domain, thunk) => domain.addRequest(thunk, {success: false}),
  createDomain(DOMAIN, createEntitiesState<never>()),
);
