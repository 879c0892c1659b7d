/*
 * Defines the actions through which the app loads and changes posts, comments, engagements,
 * profiles and content preferences. Each call of `createRequestActions` ties an action name to the
 * function that does the request and, where the response is needed in another form, to a function
 * that converts its body. Likes and reposts also have plain actions without a request of their
 * own, so other code has to react to them and do the work.
 */
import {createAction} from '@reduxjs/toolkit';
import {interact} from '#/analytics/engagement';
import * as api from './api';
import {createRequestActions} from './createRequestActions';
import {
  normalizeOwnProfiles,
  normalizePost,
  normalizePosts,
  normalizeRelationships,
  normalizeReposters,
} from './normalize';
import {sendComment, sendPost} from './sendPost';
import type {Engagement, PostsResponse, Repost} from './types';

/**
 * Only `results` is converted. The paging fields, such as `offset` and `total_count`, are passed
 * on unchanged, and missing results become null.
 */
const normalizePage = (response: PostsResponse) => ({
  ...response,
  results: response.results ? normalizePosts(response.results) : null,
});
/**
 * The cast isn't checked at runtime, so the result stays `unknown`. A response without a body
 * gives undefined instead of an error.
 */
const getPayload = (body: unknown) => (body as {payload?: unknown} | undefined)?.payload;

export const fetchPosts = createRequestActions('FETCH_POSTS', api.getPosts, normalizePage);
export const fetchPost = createRequestActions('FETCH_POST', api.getPost, normalizePost);
/**
 * Uses `sendPost` instead of `api.createPost`, so that a retry first looks for a post that the
 * server has already created. A post found that way has the same shape as a fresh response, so
 * `normalizePost` handles both.
 */
export const createPost = createRequestActions('CREATE_POST', sendPost, normalizePost);
export const removePost = createRequestActions('REMOVE_POST', api.removePost);
export const pinPost = createRequestActions('PIN_POST', api.pinPost);
export const unpinPost = createRequestActions('UNPIN_POST', api.unpinPost);
export const reportPost = createRequestActions('REPORT_POST', api.reportPost, getPayload);
export const changePostObjectionableStatus = createRequestActions(
  'CHANGE_POST_OBJECTIONABLE_STATUS',
  api.changePostObjectionableStatus,
  getPayload,
);

export const fetchComments = createRequestActions('FETCH_COMMENTS', api.getComments, normalizePage);
export const createComment = createRequestActions('CREATE_COMMENT', sendComment, normalizePost);
export const removeComment = createRequestActions('REMOVE_COMMENT', api.removeComment);
export const pinComment = createRequestActions('PIN_COMMENT', api.pinComment);
export const unpinComment = createRequestActions('UNPIN_COMMENT', api.unpinComment);
export const changeCommentVisibilityStatus = createRequestActions(
  'CHANGE_COMMENT_VISIBILITY_STATUS',
  api.patchCommentVisibilityStatus,
  getPayload,
);

export const sendEngagement = createRequestActions('ENGAGEMENT', api.engage, getPayload);
export const deleteEngagement = createRequestActions(
  'DELETE_ENGAGEMENT',
  api.deleteEngagement,
  getPayload,
);
export const sendInteract = createRequestActions('SEND_INTERACT', interact, getPayload);
export const fetchEngagementProfiles = createRequestActions(
  'FETCH_ENGAGEMENT_PROFILES',
  api.getEngagementProfiles,
  normalizeReposters,
);

export const fetchProfilesV2 = createRequestActions(
  'FETCH_PROFILES_V_2',
  api.getProfilesV2,
  normalizeOwnProfiles,
);
export const fetchRelationships = createRequestActions(
  'FETCH_RELATIONSHIPS',
  api.relationships,
  body => ({
    relationships: normalizeRelationships(body.payload ?? []),
    total: body.total_count,
  }),
);
/**
 * Picks this one field, so that other preferences in the response don't get into the action.
 */
export const fetchUserContentPreferences = createRequestActions(
  'FETCH_USER_CONTENT_PREFERENCES',
  api.getUserContentPreferences,
  ({filter_sensitive_content}) => ({filter_sensitive_content}),
);
export const changeFilterSensitiveContentSetting = createRequestActions(
  'CHANGE_FILTER_SENSITIVE_CONTENT_SETTING',
  api.updateUserContentPreferences,
  getPayload,
);

/** The like button was pressed. `watchLikes` then sends or removes the like. */
export const pressLike = createAction<Engagement['entity']>('PRESS_LIKE');

export type RepostPayload = Repost & {isCurrentUser: boolean};

/**
 * The three stages of a repost are separate actions here, so the code that handles `repostRequest`
 * must dispatch success or failure itself. It must also add `isCurrentUser`, which the request
 * doesn't contain.
 */
export const repostRequest = createAction<Repost>('REPOST_REQUEST');
export const repostSuccess = createAction<RepostPayload>('REPOST_SUCCESS');
export const repostFailure = createAction<unknown>('REPOST_FAILURE');
export const deleteRepostRequest = createAction<Repost>('DELETE_REPOST_REQUEST');
export const deleteRepostSuccess = createAction<RepostPayload>('DELETE_REPOST_SUCCESS');
export const deleteRepostFailure = createAction<unknown>('DELETE_REPOST_FAILURE');

/** Removes posts from all lists in the app, but doesn't delete them on the server. */
export const deletePosts = createAction<string[]>('DELETE_POSTS');
