import {type Draft, original} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, layOver, setOwn} from '#/core/records';
import {
  isOvertaken,
  noOvertaking,
  noteAsked,
  noteChanged,
  type OfRequest,
  type Overtaking,
} from '#/core/requests/overtaking';
import {createReducer} from '#/core/store/createReducer';
import {makeSocialProfileId, type SocialProfiles} from '#/feed/socialProfiles/types';
import * as happened from './happenings';
import {HOME_FEED_ID, makePostInteractionId} from './ids';
import {fetchUserContentPreferences, type Reposted} from './socialActions';
import type * as T from './types';

interface Feed {
  postIds: string[];
  hasMore: boolean;
}

export interface PostsState extends Overtaking {
  /** Who has reposted each post. */
  engagedProfilesByPosts: Record<string, Record<string, {reposted: boolean}>>;
  feeds: Record<string, Feed>;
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
type Items = T.NormalizedPosts<unknown> | null;

const noFeeds = () => ({feeds: {}, pinnedPosts: {}, postInteractions: {}, posts: {}});
const initialState: PostsState = {
  ...noFeeds(),
  ...noOvertaking(),
  engagedProfilesByPosts: {},
  profiles: {},
  profilesV2: {profiles: {}},
  userSettings: {filterSensitiveContent: false},
};

const itemsOf = (items: Items) => Object.values(items?.entities.posts ?? {});

function feedOf(state: State, feedId: string): Feed {
  state.feeds[feedId] ??= {postIds: [], hasMore: false};
  return state.feeds[feedId];
}

// What the player changes is noted under the post's id, and under these two keys.
const writingOf = (postId: string) => `written ${postId}`;
const pinOf = (feedId?: string) => `pin ${feedId}`;

function storeItems(state: State, items: Items, feedIds: string[], call: OfRequest): void {
  for (const {post, interaction} of itemsOf(items)) {
    if (!isOvertaken(state, call, post.id)) layOver(state.posts, {[post.id]: post});
    for (const feedId of feedIds) {
      state.postInteractions[makePostInteractionId({postId: post.id, feedId})] = interaction;
    }
  }
  for (const [key, profile] of Object.entries(items?.entities.profiles ?? {})) {
    state.profiles[key] ??= profile;
  }
}

/** A post is pinned in its owner's feed, whichever feed has brought it. */
function notePin(state: State, items: Items, call: OfRequest): void {
  const post = itemsOf(items).find(({interaction}) => interaction.pinned)?.post;
  if (!post || !state.posts[post.id] || isOvertaken(state, call, pinOf(post.profile))) return;
  setOwn(state.pinnedPosts, post.profile, post.id);
}

function storeFeedPage(
  state: State,
  query: T.PostsQuery,
  page: T.NormalizedPosts | null,
  call: OfRequest,
): void {
  const feedId = makeSocialProfileId({id: query.profile_id, type: query.profile_type});
  const listed = original(state)?.feeds[feedId]?.postIds ?? [];
  const held = query.offset ? listed : listed.filter(id => isOvertaken(state, call, writingOf(id)));
  storeItems(state, page, [feedId], call);
  notePin(state, page, call);
  // One without a record was removed while the page was on its way.
  const brought = page?.result.filter(id => state.posts[id]) ?? [];
  const postIds = addIds(held, brought);
  const feed = feedOf(state, feedId);
  feed.hasMore = postIds.length > held.length;
  if (feed.hasMore) feed.postIds = postIds;
}

function remove(state: State, postId: string): void {
  delete state.posts[postId];
  noteChanged(state, postId);
}

function setPin(state: State, owner: T.ProfileRef | undefined, postId?: string): void {
  if (!owner) return;
  const feedId = makeSocialProfileId(owner);
  if (postId) state.pinnedPosts[feedId] = postId;
  else delete state.pinnedPosts[feedId];
  noteChanged(state, pinOf(feedId));
}

/** The record, for a change that no answer on its way may undo. */
function toChange(state: State, postId: string | undefined) {
  const post = getOwn(state.posts, postId);
  if (post) noteChanged(state, postId);
  return post;
}

function unlist(state: State, ids: string[]): void {
  for (const feed of Object.values(state.feeds)) feed.postIds = removeIds(feed.postIds, ids);
  for (const [feedId, id] of Object.entries(state.pinnedPosts)) {
    if (ids.includes(id)) delete state.pinnedPosts[feedId];
  }
}

function engagementOf(state: State, postId: string, name: T.EngagementName) {
  const post = toChange(state, postId);
  if (!post) return undefined;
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

const setLiked =
  (liked: boolean) =>
  (state: State, {entity, action}: T.Engagement) => {
    if (action.type === 'like') setEngaged(state, entity.id, 'like', liked);
  };

const setReposted =
  (reposted: boolean) =>
  (state: State, {postId, repostProfile, isCurrentUser}: Reposted) => {
    if (isCurrentUser) setEngaged(state, postId, 'repost', reposted);
    else count(engagementOf(state, postId, 'repost'), reposted ? 1 : -1);
    const key = makeSocialProfileId(repostProfile);
    const held = getOwn(state.engagedProfilesByPosts, postId);
    if (reposted || held?.[key]) {
      setOwn(state.engagedProfilesByPosts, postId, {...held, [key]: {reposted}});
    }
  };

const on = happened.caseWriter<PostsState>();

export const postsReducer = createReducer(initialState, {
  ...on(happened.asked, noteAsked),
  ...on(happened.postsFetched, (state, {args, answer, ...call}) =>
    storeFeedPage(state, args, answer, call),
  ),
  ...on(happened.postFetched, (state, {answer, ...call}) => {
    const feedId = itemsOf(answer)[0]?.post.profile;
    storeItems(state, answer, feedId ? [feedId] : [], call);
    notePin(state, answer, call);
  }),
  ...on(happened.postCreated, (state, {args, answer, ...call}) => {
    const ownFeedId = itemsOf(answer)[0]?.post.profile ?? makeSocialProfileId(args.profile);
    const feedIds = [ownFeedId, HOME_FEED_ID];
    storeItems(state, answer, feedIds, call);
    noteChanged(state, writingOf(answer.result));
    for (const feed of feedIds.map(feedId => feedOf(state, feedId))) {
      feed.postIds = addIds([answer.result], feed.postIds);
    }
  }),
  ...on(happened.postRemoved, (state, {args: {postId}}) => {
    unlist(state, [postId]);
    remove(state, postId);
  }),
  ...on(happened.reported, (state, {args: {entityId, entityType}}) => {
    unlist(state, [entityId]);
    if (entityType === 'post') remove(state, entityId);
  }),
  ...on(happened.postsDropped, unlist),
  ...on(happened.postPinned, (state, {answer}) => setPin(state, answer?.profile, answer?.id)),
  ...on(happened.postUnpinned, (state, {answer}) => setPin(state, answer?.profile)),
  ...on(happened.marked, (state, {args: {postId, objectionable}}) => {
    const post = toChange(state, postId);
    if (post) post.objectionable = objectionable;
  }),

  ...on(happened.commentsFetched, (state, {args, answer, ...call}) =>
    storeItems(state, answer, [args.postId], call),
  ),
  ...on(happened.commentCreated, (state, {args, answer, ...call}) => {
    const comments = engagementOf(state, args.id, 'comment');
    if (!getOwn(state.posts, answer.result)) count(comments, 1);
    if (comments) comments.engaged = true;
    storeItems(state, answer, [args.id], call);
  }),
  ...on(happened.commentRemoved, (state, {args, answer}) => {
    const post = toChange(state, answer?.profile?.id) ?? toChange(state, args.postId);
    count(post?.engagements?.comment, -1);
  }),
  ...on(happened.commentHidden, (state, {args: {postId, commentId, status}}) => {
    const post = toChange(state, postId);
    const comment = toChange(state, commentId);
    if (!post || comment?.status === status) return;
    post.hidden_child_count = (post.hidden_child_count ?? 0) + 1;
    if (comment) comment.status = status;
  }),

  ...on(happened.engaged, setLiked(true)),
  ...on(happened.disengaged, setLiked(false)),
  ...on(happened.reposted, setReposted(true)),
  ...on(happened.repostRemoved, setReposted(false)),
  ...on(happened.repostersFetched, (state, {postId, reposters}) =>
    setOwn(state.engagedProfilesByPosts, postId, reposters),
  ),

  // The newest answer holds: rights are given and taken away while the app runs.
  ...on(happened.ownProfilesFetched, (state, {profiles, zelvan_admin}) =>
    layOver(state.profilesV2, {
      isZelvanAdmin: Boolean(zelvan_admin),
      profiles: Object.fromEntries(
        profiles.map(own => [makeSocialProfileId(own.socialProfile), own.profileV2]),
      ),
    }),
  ),
  ...on(happened.filterChanged, (state, {filterSensitiveContent}) => {
    Object.assign(state, noFeeds(), {userSettings: {filterSensitiveContent}});
  }),
  [fetchUserContentPreferences.SUCCESS](state, {filter_sensitive_content}) {
    state.userSettings.filterSensitiveContent = Boolean(filter_sensitive_content);
  },
});
