import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn, shallowMerge} from '#/core/records';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  type RequestAction,
  trackChange,
} from '#/core/requests/changeTracking';
import {createReducer} from '#/core/store/createReducer';
import {makeSocialProfileId, type SocialProfiles} from '#/feed/data/socialProfiles/types';
import {blockEntity, unblockEntity} from '#/users/data/blocks/requests';
import {type BlockChange, BlockType} from '#/users/data/blocks/types';
import {createRequestCases} from './createRequestActions';
import {HOME_FEED_ID, makePostInteractionId} from './ids';
import * as pages from './pages';
import * as actions from './socialActions';
import type * as T from './types';

interface Feed {
  postIds: string[];
  hasMore: boolean;
}

export interface PostsState extends ChangeTracking {
  /** By post ID and profile ID: whether the profile has reposted the post. */
  engagedProfilesByPosts: Record<string, Record<string, {reposted: boolean}>>;
  feeds: Record<string, Feed>;
  /** The ID of the latest post or comment that the user has written. Lists scroll to this item. */
  lastWrittenId?: string;
  /** Post IDs by feed ID. */
  pinnedPosts: Record<string, string>;
  postInteractions: Record<string, T.PostInteraction>;
  /** Posts and comments by ID. */
  posts: Record<string, T.PostRecord>;
  profiles: SocialProfiles;
  /** The user's rights for each of their profiles, such as an organizer. */
  profilesV2: {profiles: Record<string, T.ProfileCapabilities>; isZelvanAdmin?: boolean};
  userSettings: {filterSensitiveContent: boolean};
}

type State = Draft<PostsState>;

const createEmptyFeeds = () => ({feeds: {}, pinnedPosts: {}, postInteractions: {}, posts: {}});
const initialState: PostsState = {
  ...createEmptyFeeds(),
  ...createChangeTracking(),
  engagedProfilesByPosts: {},
  profiles: {},
  profilesV2: {profiles: {}},
  userSettings: {filterSensitiveContent: false},
};

function getOrCreateFeed(state: State, feedId: string): Feed {
  // `hasMore` is true because no page has been loaded yet, so older posts might exist.
  state.feeds[feedId] ??= {postIds: [], hasMore: true};
  return state.feeds[feedId];
}

const getEngagementKey = (postId: string, name: string) => `${name} ${postId}`;

/**
 * Stores a loaded post, but keeps the stored likes, reposts or comment count if they changed after
 * the request was sent.
 */
function storePost(state: State, post: T.PostRecord, requestAction: RequestAction): void {
  if (isResponseOutdated(state, requestAction, post.id)) return;
  const storedEngagements = Object.entries(getOwn(state.posts, post.id)?.engagements ?? {});
  const newerEngagements = storedEngagements.filter(([name]) =>
    isResponseOutdated(state, requestAction, getEngagementKey(post.id, name)),
  );
  const engagements = {...post.engagements, ...Object.fromEntries(newerEngagements)};
  shallowMerge(state.posts, {[post.id]: {...post, engagements}});
}

/**
 * Stores the posts or comments of a page. Stores their feed-specific fields once for each of the
 * `feedIds`. Adds profiles that aren't stored yet.
 */
function storeItems(
  state: State,
  items: pages.PostsPage,
  feedIds: string[],
  requestAction: RequestAction,
): void {
  for (const {post, interaction} of pages.getPostItems(items)) {
    storePost(state, post, requestAction);
    for (const feedId of feedIds) {
      state.postInteractions[makePostInteractionId({postId: post.id, feedId})] = interaction;
    }
  }
  for (const [key, profile] of Object.entries(items?.entities.profiles ?? {})) {
    state.profiles[key] ??= profile;
  }
}

/**
 * Updates which posts are pinned. Each post is pinned in the feed of its own profile, even if the
 * page was loaded for another feed, such as the home feed.
 */
const updatePinnedPosts = (state: State, items: pages.PostsPage, requestAction: RequestAction) =>
  pages.updatePins(state, requestAction, state.pinnedPosts, items, post => post.profile);

function removeFromFeeds(state: State, ids: string[]): void {
  pages.trackAddedOrRemovedItems(state, ...ids);
  for (const feed of Object.values(state.feeds)) feed.postIds = removeIds(feed.postIds, ids);
  for (const [feedId, id] of Object.entries(state.pinnedPosts)) {
    if (ids.includes(id)) delete state.pinnedPosts[feedId];
  }
}

function deletePost(state: State, postId: string): void {
  removeFromFeeds(state, [postId]);
  delete state.posts[postId];
  trackChange(state, postId);
}

function setPinnedPost(state: State, owner: T.ProfileRef | undefined, postId?: string): void {
  if (!owner) return;
  const feedId = makeSocialProfileId(owner);
  if (postId) state.pinnedPosts[feedId] = postId;
  else delete state.pinnedPosts[feedId];
  pages.trackPinChange(state, feedId);
}

/**
 * Returns a post that the caller will change. Tracks the change, so that no outdated response
 * overwrites it.
 */
function getPostForUpdate(state: State, postId: string | undefined) {
  const post = getOwn(state.posts, postId);
  if (post) trackChange(state, postId);
  return post;
}

function getEngagementForUpdate(state: State, postId: string, name: T.EngagementName) {
  const post = getOwn(state.posts, postId);
  if (!post) return undefined;
  trackChange(state, getEngagementKey(postId, name));
  post.engagements ??= {};
  post.engagements[name] ??= {count: 0};
  return post.engagements[name];
}

function changeCount(engagement: {count?: number} | undefined, difference: number): void {
  if (engagement) engagement.count = Math.max(0, (engagement.count ?? 0) + difference);
}

/**
 * Stores whether the user has liked or reposted a post. The count changes only if this flag
 * changes, because a like is stored when it is sent and again when the request succeeds.
 */
function setEngaged(state: State, postId: string, name: T.EngagementName, engaged: boolean): void {
  const engagement = getEngagementForUpdate(state, postId, name);
  if (!engagement) return;
  if (Boolean(engagement.engaged) !== engaged) changeCount(engagement, engaged ? 1 : -1);
  engagement.engaged = engaged;
}

function setLiked(state: State, {entity, action}: T.Engagement, liked: boolean): void {
  if (action.type === 'like') setEngaged(state, entity.id, 'like', liked);
}

/**
 * Stores whether the server hides sensitive posts. Clears the cached feeds if they were loaded with
 * the opposite setting.
 */
function setContentFilter(state: State, isOn: boolean): void {
  const wasOn = state.userSettings.filterSensitiveContent;
  state.userSettings.filterSensitiveContent = isOn;
  // Until the setting is loaded, `wasOn` is always false, even if the server already hides
  // sensitive posts. So keep the cached feeds if they contain no such posts.
  const hasOutdatedPosts = isOn
    ? Object.values(state.posts).some(post => post.objectionable)
    : wasOn;
  if (isOn === wasOn || !hasOutdatedPosts) return;
  Object.assign(state, createEmptyFeeds());
  pages.trackClearedLists(state);
}

/** Removes the posts and comments of a blocked profile. */
function removeBlockedPosts(state: State, {entityId, entityType, blockType}: BlockChange): void {
  if (blockType !== BlockType.Social) return;
  const authorId = makeSocialProfileId({id: entityId, type: entityType});
  const feedIds = Object.keys(state.feeds);
  for (const {id, profile = '', creator} of Object.values(state.posts)) {
    // A post belongs to the profile in whose feed it was published, even if somebody else wrote it.
    // Comments are stored under their post's ID instead of a feed, and belong to their creator.
    const isPost = [profile, ...feedIds].some(
      feedId => makePostInteractionId({postId: id, feedId}) in state.postInteractions,
    );
    if ((isPost ? profile : creator) === authorId) deletePost(state, id);
  }
  // Delete the blocked profile's feed. Also delete feeds that are now empty, so that the app loads
  // them again. The server might have older posts for these feeds.
  for (const id of feedIds) {
    if (id === authorId || !state.feeds[id]?.postIds.length) delete state.feeds[id];
  }
}

/**
 * Deletes the feed of an unblocked profile, so that it is loaded again. While the profile was
 * blocked, the server omitted the profile's own posts from this feed.
 */
function resetUnblockedFeed(state: State, {entityId, entityType, blockType}: BlockChange): void {
  const feedId = makeSocialProfileId({id: entityId, type: entityType});
  const isOwnedByFeed = (id: string) => getOwn(state.posts, id)?.profile === feedId;
  if (blockType !== BlockType.Social || state.feeds[feedId]?.postIds.some(isOwnedByFeed)) return;
  delete state.feeds[feedId];
  trackChange(state, feedId);
}

const setReposted =
  (reposted: boolean) =>
  (state: State, {postId, repostProfile, isCurrentUser}: actions.RepostPayload) => {
    if (isCurrentUser) setEngaged(state, postId, 'repost', reposted);
    else changeCount(getEngagementForUpdate(state, postId, 'repost'), reposted ? 1 : -1);
    const key = makeSocialProfileId(repostProfile);
    const storedReposters = getOwn(state.engagedProfilesByPosts, postId);
    if (reposted || storedReposters?.[key]) {
      setOwn(state.engagedProfilesByPosts, postId, {...storedReposters, [key]: {reposted}});
    }
  };

const {onRequest, onSuccess, onNotFound} = createRequestCases<PostsState>();

export const postsReducer = createReducer(initialState, {
  ...onRequest(
    actions.fetchPosts,
    actions.fetchPost,
    actions.fetchComments,
    actions.createPost,
    actions.createComment,
    actions.fetchUserContentPreferences,
  ),

  ...onSuccess(actions.fetchPosts, (state, {results}, [query], requestAction) => {
    const feedId = makeSocialProfileId({id: query.profile_id, type: query.profile_type});
    if (
      pages.isPageOutdated(state, requestAction) ||
      isResponseOutdated(state, requestAction, feedId)
    )
      return;
    const feed = getOrCreateFeed(state, feedId);
    const isFirst = !query.offset;
    const pageIds = results?.result ?? [];
    const postIds = pages.mergePage(state, requestAction, feed.postIds, pageIds, isFirst);
    const hasMore = isFirst ? pageIds.length > 0 : postIds.length > feed.postIds.length;
    Object.assign(feed, {postIds, hasMore});
    storeItems(state, results, [feedId], requestAction);
    // The first page contains the pinned post if there is one. Therefore, clear the stored pin and
    // let `updatePinnedPosts` store the current one.
    if (isFirst) pages.clearPin(state, requestAction, state.pinnedPosts, feedId);
    updatePinnedPosts(state, results, requestAction);
  }),
  ...onSuccess(actions.fetchPost, (state, response, _, requestAction) => {
    const feedId = response.entities.posts?.[response.result]?.post.profile;
    storeItems(state, response, feedId ? [feedId] : [], requestAction);
    updatePinnedPosts(state, response, requestAction);
  }),
  ...onNotFound(actions.fetchPost, (state, [postId]) => deletePost(state, postId)),
  ...onNotFound(actions.fetchComments, (state, [{postId}]) => deletePost(state, postId)),
  ...onNotFound(actions.createComment, (state, [{id}]) => deletePost(state, id)),
  ...onSuccess(actions.createPost, (state, response, [{profile}], requestAction) => {
    const feedIds = [makeSocialProfileId(profile), HOME_FEED_ID];
    storeItems(state, response, feedIds, requestAction);
    // The user might have deleted the post already. This is possible if a page contained the post
    // before this response arrived.
    if (!getOwn(state.posts, response.result)) return;
    pages.trackAddedOrRemovedItems(state, response.result);
    for (const feed of feedIds.map(feedId => getOrCreateFeed(state, feedId))) {
      feed.postIds = addIds([response.result], feed.postIds);
    }
    state.lastWrittenId = response.result;
  }),
  ...onSuccess(actions.removePost, (state, _, [postId]) => deletePost(state, postId)),
  ...onNotFound(actions.removePost, (state, [postId]) => deletePost(state, postId)),
  ...onSuccess(actions.reportPost, (state, _, [{entityId, entityType}]) => {
    if (entityType === 'post') deletePost(state, entityId);
    else removeFromFeeds(state, [entityId]);
  }),
  [actions.deletePosts.type]: removeFromFeeds,
  [blockEntity.success.type]: (state, _, {request}) => removeBlockedPosts(state, request.args),
  [unblockEntity.success.type]: (state, _, {request}) => resetUnblockedFeed(state, request.args),
  ...onSuccess(actions.pinPost, (state, response) =>
    setPinnedPost(state, response?.profile, response?.id),
  ),
  ...onSuccess(actions.unpinPost, (state, response) => setPinnedPost(state, response?.profile)),
  ...onSuccess(actions.changePostObjectionableStatus, (state, _, [{postId, objectionable}]) => {
    const post = getPostForUpdate(state, postId);
    if (post) post.objectionable = objectionable;
  }),

  ...onSuccess(actions.fetchComments, (state, {results}, [{postId}], requestAction) =>
    storeItems(state, results, [postId], requestAction),
  ),
  ...onSuccess(actions.createComment, (state, response, [{id}], requestAction) => {
    const comments = getEngagementForUpdate(state, id, 'comment');
    if (!getOwn(state.posts, response.result)) changeCount(comments, 1);
    if (comments) comments.engaged = true;
    storeItems(state, response, [id], requestAction);
    state.lastWrittenId = response.result;
  }),
  ...onSuccess(actions.removeComment, (state, response, [postId, id]) => {
    const responsePostId = response?.profile?.id ?? '';
    const countedPostId = getOwn(state.posts, responsePostId) ? responsePostId : postId;
    changeCount(getEngagementForUpdate(state, countedPostId, 'comment'), -1);
    deletePost(state, id);
  }),
  ...onNotFound(actions.removeComment, (state, [, id]) => deletePost(state, id)),
  ...onSuccess(actions.changeCommentVisibilityStatus, (state, _, [{postId, commentId, status}]) => {
    const post = getPostForUpdate(state, postId);
    const comment = getPostForUpdate(state, commentId);
    if (!post || comment?.status === status) return;
    post.hidden_child_count = (post.hidden_child_count ?? 0) + 1;
    if (comment) comment.status = status;
  }),

  // Apply a like when it is sent and again when it succeeds, because a page that was loaded in
  // between might have undone it.
  [actions.sendEngagement.REQUEST]: (state, [like]: [T.Engagement]) => setLiked(state, like, true),
  ...onSuccess(actions.sendEngagement, (state, _, [like]) => setLiked(state, like, true)),
  [actions.sendEngagement.FAILURE]: (state, _, {parameters: [like]}) =>
    setLiked(state, like, false),
  ...onSuccess(actions.deleteEngagement, (state, _, [like]) => setLiked(state, like, false)),
  [actions.repostSuccess.type]: setReposted(true),
  [actions.deleteRepostSuccess.type]: setReposted(false),
  ...onSuccess(actions.fetchEngagementProfiles, (state, reposters, [{post_id}]) =>
    setOwn(state.engagedProfilesByPosts, post_id, reposters),
  ),

  // Replace all stored rights instead of merging them, because rights can also be revoked.
  ...onSuccess(actions.fetchProfilesV2, (state, {profiles, zelvan_admin}) =>
    shallowMerge(state.profilesV2, {
      isZelvanAdmin: Boolean(zelvan_admin),
      profiles: Object.fromEntries(
        profiles.map(profile => [makeSocialProfileId(profile.socialProfile), profile.profileV2]),
      ),
    }),
  ),
  ...onSuccess(
    actions.changeFilterSensitiveContentSetting,
    (state, _, [{filterSensitiveContent}]) => {
      Object.assign(state, createEmptyFeeds(), {userSettings: {filterSensitiveContent}});
      pages.trackClearedLists(state);
    },
  ),
  ...onSuccess(
    actions.fetchUserContentPreferences,
    (state, {filter_sensitive_content}, _, requestAction) => {
      if (pages.isPageOutdated(state, requestAction)) return;
      setContentFilter(state, Boolean(filter_sensitive_content));
    },
  ),
});
