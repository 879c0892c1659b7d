import {createAction} from '@reduxjs/toolkit';
import {interact} from '#/analytics/engagement';
import * as api from './api';
import {family} from './family';
import {
  normalizeOwnProfiles,
  normalizePost,
  normalizePosts,
  normalizeRelationships,
  normalizeReposters,
} from './normalize';
import type {Engagement, Repost, SentPage} from './types';
import {sendComment, sendPost} from './writeOnce';

const page = (sent: SentPage) => ({
  ...sent,
  results: sent.results ? normalizePosts(sent.results) : null,
});
const payload = (body: unknown) => (body as {payload?: unknown} | undefined)?.payload;

export const fetchPosts = family('FETCH_POSTS', api.getPosts, page);
export const fetchPost = family('FETCH_POST', api.getPost, normalizePost);
export const createPost = family('CREATE_POST', sendPost, normalizePost);
export const removePost = family('REMOVE_POST', api.removePost);
export const pinPost = family('PIN_POST', api.pinPost);
export const unpinPost = family('UNPIN_POST', api.unpinPost);
export const reportPost = family('REPORT_POST', api.reportPost, payload);
export const changePostObjectionableStatus = family(
  'CHANGE_POST_OBJECTIONABLE_STATUS',
  api.changePostObjectionableStatus,
  payload,
);

export const fetchComments = family('FETCH_COMMENTS', api.getComments, page);
export const createComment = family('CREATE_COMMENT', sendComment, normalizePost);
export const removeComment = family('REMOVE_COMMENT', api.removeComment);
export const pinComment = family('PIN_COMMENT', api.pinComment);
export const unpinComment = family('UNPIN_COMMENT', api.unpinComment);
export const changeCommentVisibilityStatus = family(
  'CHANGE_COMMENT_VISIBILITY_STATUS',
  api.patchCommentVisibilityStatus,
  payload,
);

export const sendEngagement = family('ENGAGEMENT', api.engage, payload);
export const deleteEngagement = family('DELETE_ENGAGEMENT', api.deleteEngagement, payload);
export const sendInteract = family('SEND_INTERACT', interact, payload);
export const fetchEngagementProfiles = family(
  'FETCH_ENGAGEMENT_PROFILES',
  api.getEngagementProfiles,
  normalizeReposters,
);

export const fetchProfilesV2 = family(
  'FETCH_PROFILES_V_2',
  api.getProfilesV2,
  normalizeOwnProfiles,
);
export const fetchRelationships = family('FETCH_RELATIONSHIPS', api.relationships, body => ({
  relationships: normalizeRelationships(body.payload ?? []),
  total: body.total_count,
}));
export const fetchUserContentPreferences = family(
  'FETCH_USER_CONTENT_PREFERENCES',
  api.getUserContentPreferences,
  ({filter_sensitive_content}) => ({filter_sensitive_content}),
);
export const changeFilterSensitiveContentSetting = family(
  'CHANGE_FILTER_SENSITIVE_CONTENT_SETTING',
  api.updateUserContentPreferences,
  payload,
);

/** The heart of a post or a comment was pressed. */
export const pressLike = createAction<Engagement['entity']>('PRESS_LIKE');

export type Reposted = Repost & {isCurrentUser: boolean};

export const repostRequest = createAction<Repost>('REPOST_REQUEST');
export const repostSuccess = createAction<Reposted>('REPOST_SUCCESS');
export const repostFailure = createAction<unknown>('REPOST_FAILURE');
export const deleteRepostRequest = createAction<Repost>('DELETE_REPOST_REQUEST');
export const deleteRepostSuccess = createAction<Reposted>('DELETE_REPOST_SUCCESS');
export const deleteRepostFailure = createAction<unknown>('DELETE_REPOST_FAILURE');

/** Takes posts out of every list; the service isn't told. */
export const deletePosts = createAction<string[]>('DELETE_POSTS');
