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
import {casesOf} from './family';
import {HOME_FEED_ID, makePostInteractionId} from './ids';
import * as pages from './pages';
import * as actions from './socialActions';
import type * as T from './types';

interface Feed {
  postIds: string[];
  hasMore: boolean;
}

export interface PostsState extends ChangeTracking {
  /** Who has reposted each post. */
  engagedProfilesByPosts: Record<string, Record<string, {reposted: boolean}>>;
  feeds: Record<string, Feed>;
  /** The post or comment that the user has written last. */
  lastWrittenId?: string;
  /** By feed. */
  pinnedPosts: Record<string, string>;
  postInteractions: Record<string, T.PostInteraction>;
  /** Comments too. */
  posts: Record<string, T.PostRecord>;
  profiles: SocialProfiles;
  /** The profiles that the user can act as. */
  profilesV2: {profiles: Record<string, T.ProfileCapabilities>; isZelvanAdmin?: boolean};
  userSettings: {filterSensitiveContent: boolean};
}

type State = Draft<PostsState>;

const noFeeds = () => ({feeds: {}, pinnedPosts: {}, postInteractions: {}, posts: {}});
const initialState: PostsState = {
  ...noFeeds(),
  ...createChangeTracking(),
  engagedProfilesByPosts: {},
  profiles: {},
  profilesV2: {profiles: {}},
  userSettings: {filterSensitiveContent: false},
};

function feedOf(state: State, feedId: string): Feed {
  // Before its first page nothing says that it ends with what was written here.
  state.feeds[feedId] ??= {postIds: [], hasMore: true};
  return state.feeds[feedId];
}

const engagementKey = (postId: string, name: string) => `${name} ${postId}`;

/** How the user has engaged since the record was asked for stays; all else is as it comes. */
function storeRecord(state: State, post: T.PostRecord, call: RequestAction): void {
  if (isResponseOutdated(state, call, post.id)) return;
  const held = Object.entries(getOwn(state.posts, post.id)?.engagements ?? {});
  const newer = held.filter(([name]) =>
    isResponseOutdated(state, call, engagementKey(post.id, name)),
  );
  const engagements = {...post.engagements, ...Object.fromEntries(newer)};
  shallowMerge(state.posts, {[post.id]: {...post, engagements}});
}

function storeItems(
  state: State,
  items: pages.PostsPage,
  feedIds: string[],
  call: RequestAction,
): void {
  for (const {post, interaction} of pages.getPostItems(items)) {
    storeRecord(state, post, call);
    for (const feedId of feedIds) {
      state.postInteractions[makePostInteractionId({postId: post.id, feedId})] = interaction;
    }
  }
  for (const [key, profile] of Object.entries(items?.entities.profiles ?? {})) {
    state.profiles[key] ??= profile;
  }
}

/** A post is pinned in its owner's feed, whichever feed has brought it. */
const readPins = (state: State, items: pages.PostsPage, call: RequestAction, dueIn?: string) =>
  pages.readPins(state, call, state.pinnedPosts, items, post => post.profile, dueIn);

function unlist(state: State, ids: string[]): void {
  pages.noteMoved(state, ...ids);
  for (const feed of Object.values(state.feeds)) feed.postIds = removeIds(feed.postIds, ids);
  for (const [feedId, id] of Object.entries(state.pinnedPosts)) {
    if (ids.includes(id)) delete state.pinnedPosts[feedId];
  }
}

function remove(state: State, postId: string): void {
  unlist(state, [postId]);
  delete state.posts[postId];
  trackChange(state, postId);
}

function setPin(state: State, owner: T.ProfileRef | undefined, postId?: string): void {
  if (!owner) return;
  const feedId = makeSocialProfileId(owner);
  if (postId) state.pinnedPosts[feedId] = postId;
  else delete state.pinnedPosts[feedId];
  pages.notePinned(state, feedId);
}

/** The record, for a change that no answer on its way may undo. */
function toChange(state: State, postId: string | undefined) {
  const post = getOwn(state.posts, postId);
  if (post) trackChange(state, postId);
  return post;
}

function engagementOf(state: State, postId: string, name: T.EngagementName) {
  const post = getOwn(state.posts, postId);
  if (!post) return undefined;
  trackChange(state, engagementKey(postId, name));
  post.engagements ??= {};
  post.engagements[name] ??= {count: 0};
  return post.engagements[name];
}

function count(engagement: {count?: number} | undefined, step: number): void {
  if (engagement) engagement.count = Math.max(0, (engagement.count ?? 0) + step);
}

/** The count moves only with the flag, so that nothing told twice counts twice. */
function setEngaged(state: State, postId: string, name: T.EngagementName, engaged: boolean): void {
  const engagement = engagementOf(state, postId, name);
  if (!engagement) return;
  if (Boolean(engagement.engaged) !== engaged) count(engagement, engaged ? 1 : -1);
  engagement.engaged = engaged;
}

function setLiked(state: State, {entity, action}: T.Engagement, liked: boolean): void {
  if (action.type === 'like') setEngaged(state, entity.id, 'like', liked);
}

/** It may have been changed on another device: what is held then isn't what the user wants to see. */
function setFilter(state: State, isOn: boolean): void {
  const wasOn = state.userSettings.filterSensitiveContent;
  state.userSettings.filterSensitiveContent = isOn;
  // Until it is first read, "off" is a guess.
  const isUnfit = isOn ? Object.values(state.posts).some(post => post.objectionable) : wasOn;
  if (isOn === wasOn || !isUnfit) return;
  Object.assign(state, noFeeds());
  pages.noteEmptied(state);
}

/** The service sends nothing more of them: what is held goes, and comes anew once they are unblocked. */
function hideBlocked(state: State, {entityId, entityType, blockType}: BlockChange): void {
  if (blockType !== BlockType.Social) return;
  const author = makeSocialProfileId({id: entityId, type: entityType});
  const isIn = (postId: string) => (feedId: string) =>
    makePostInteractionId({postId, feedId}) in state.postInteractions;
  const feedIds = Object.keys(state.feeds);
  for (const {id, profile = '', creator} of Object.values(state.posts)) {
    // A post is its owner's, whoever has written it; a comment, which is in no feed, is its writer's.
    const isPost = [profile, ...feedIds].some(isIn(id));
    if ((isPost ? profile : creator) === author) remove(state, id);
  }
  // One that has nothing left may go on further back: it is asked for anew.
  for (const id of feedIds) {
    if (id === author || !state.feeds[id]?.postIds.length) delete state.feeds[id];
  }
}

/** What their page was sent until now may lack their posts: it asks anew. */
function showUnblocked(state: State, {entityId, entityType, blockType}: BlockChange): void {
  const feedId = makeSocialProfileId({id: entityId, type: entityType});
  const isTheirs = (id: string) => getOwn(state.posts, id)?.profile === feedId;
  if (blockType !== BlockType.Social || state.feeds[feedId]?.postIds.some(isTheirs)) return;
  delete state.feeds[feedId];
  trackChange(state, feedId);
}

const setReposted =
  (reposted: boolean) =>
  (state: State, {postId, repostProfile, isCurrentUser}: actions.Reposted) => {
    if (isCurrentUser) setEngaged(state, postId, 'repost', reposted);
    else count(engagementOf(state, postId, 'repost'), reposted ? 1 : -1);
    const key = makeSocialProfileId(repostProfile);
    const held = getOwn(state.engagedProfilesByPosts, postId);
    if (reposted || held?.[key]) {
      setOwn(state.engagedProfilesByPosts, postId, {...held, [key]: {reposted}});
    }
  };

const {asked, answered, notFound} = casesOf<PostsState>();

export const postsReducer = createReducer(initialState, {
  ...asked(
    actions.fetchPosts,
    actions.fetchPost,
    actions.fetchComments,
    actions.createPost,
    actions.createComment,
    actions.fetchUserContentPreferences,
  ),

  ...answered(actions.fetchPosts, (state, {results}, [query], call) => {
    const feedId = makeSocialProfileId({id: query.profile_id, type: query.profile_type});
    if (pages.isPageOutdated(state, call) || isResponseOutdated(state, call, feedId)) return;
    const feed = feedOf(state, feedId);
    const isFirst = !query.offset;
    const page = results?.result ?? [];
    const postIds = pages.turnPage(state, call, feed.postIds, page, isFirst);
    const hasMore = isFirst ? page.length > 0 : postIds.length > feed.postIds.length;
    Object.assign(feed, {postIds, hasMore});
    storeItems(state, results, [feedId], call);
    readPins(state, results, call, isFirst ? feedId : undefined);
  }),
  ...answered(actions.fetchPost, (state, sent, _, call) => {
    const feedId = sent.entities.posts?.[sent.result]?.post.profile;
    storeItems(state, sent, feedId ? [feedId] : [], call);
    readPins(state, sent, call);
  }),
  ...notFound(actions.fetchPost, (state, [postId]) => remove(state, postId)),
  ...notFound(actions.fetchComments, (state, [{postId}]) => remove(state, postId)),
  ...notFound(actions.createComment, (state, [{id}]) => remove(state, id)),
  ...answered(actions.createPost, (state, sent, [{profile}], call) => {
    const feedIds = [makeSocialProfileId(profile), HOME_FEED_ID];
    storeItems(state, sent, feedIds, call);
    // A page may have shown it before this answer, and the user removed it.
    if (!getOwn(state.posts, sent.result)) return;
    pages.noteMoved(state, sent.result);
    for (const feed of feedIds.map(feedId => feedOf(state, feedId))) {
      feed.postIds = addIds([sent.result], feed.postIds);
    }
    state.lastWrittenId = sent.result;
  }),
  ...answered(actions.removePost, (state, _, [postId]) => remove(state, postId)),
  ...notFound(actions.removePost, (state, [postId]) => remove(state, postId)),
  ...answered(actions.reportPost, (state, _, [{entityId, entityType}]) => {
    if (entityType === 'post') remove(state, entityId);
    else unlist(state, [entityId]);
  }),
  [actions.deletePosts.type]: unlist,
  [blockEntity.success.type]: (state, _, {request}) => hideBlocked(state, request.args),
  [unblockEntity.success.type]: (state, _, {request}) => showUnblocked(state, request.args),
  ...answered(actions.pinPost, (state, sent) => setPin(state, sent?.profile, sent?.id)),
  ...answered(actions.unpinPost, (state, sent) => setPin(state, sent?.profile)),
  ...answered(actions.changePostObjectionableStatus, (state, _, [{postId, objectionable}]) => {
    const post = toChange(state, postId);
    if (post) post.objectionable = objectionable;
  }),

  ...answered(actions.fetchComments, (state, {results}, [{postId}], call) =>
    storeItems(state, results, [postId], call),
  ),
  ...answered(actions.createComment, (state, sent, [{id}], call) => {
    const comments = engagementOf(state, id, 'comment');
    if (!getOwn(state.posts, sent.result)) count(comments, 1);
    if (comments) comments.engaged = true;
    storeItems(state, sent, [id], call);
    state.lastWrittenId = sent.result;
  }),
  ...answered(actions.removeComment, (state, sent, [postId, id]) => {
    const named = sent?.profile?.id ?? '';
    count(engagementOf(state, getOwn(state.posts, named) ? named : postId, 'comment'), -1);
    remove(state, id);
  }),
  ...notFound(actions.removeComment, (state, [, id]) => remove(state, id)),
  ...answered(actions.changeCommentVisibilityStatus, (state, _, [{postId, commentId, status}]) => {
    const post = toChange(state, postId);
    const comment = toChange(state, commentId);
    if (!post || comment?.status === status) return;
    post.hidden_child_count = (post.hidden_child_count ?? 0) + 1;
    if (comment) comment.status = status;
  }),

  // A like counts when it is sent, and again when it is accepted: a page may have undone it meanwhile.
  [actions.sendEngagement.REQUEST]: (state, [like]: [T.Engagement]) => setLiked(state, like, true),
  ...answered(actions.sendEngagement, (state, _, [like]) => setLiked(state, like, true)),
  [actions.sendEngagement.FAILURE]: (state, _, {parameters: [like]}) =>
    setLiked(state, like, false),
  ...answered(actions.deleteEngagement, (state, _, [like]) => setLiked(state, like, false)),
  [actions.repostSuccess.type]: setReposted(true),
  [actions.deleteRepostSuccess.type]: setReposted(false),
  ...answered(actions.fetchEngagementProfiles, (state, reposters, [{post_id}]) =>
    setOwn(state.engagedProfilesByPosts, post_id, reposters),
  ),

  // The newest answer holds: rights are given and taken away while the app runs.
  ...answered(actions.fetchProfilesV2, (state, {profiles, zelvan_admin}) =>
    shallowMerge(state.profilesV2, {
      isZelvanAdmin: Boolean(zelvan_admin),
      profiles: Object.fromEntries(
        profiles.map(own => [makeSocialProfileId(own.socialProfile), own.profileV2]),
      ),
    }),
  ),
  ...answered(
    actions.changeFilterSensitiveContentSetting,
    (state, _, [{filterSensitiveContent}]) => {
      Object.assign(state, noFeeds(), {userSettings: {filterSensitiveContent}});
      pages.noteEmptied(state);
    },
  ),
  ...answered(actions.fetchUserContentPreferences, (state, {filter_sensitive_content}, _, call) => {
    if (pages.isPageOutdated(state, call)) return;
    setFilter(state, Boolean(filter_sensitive_content));
  }),
});
