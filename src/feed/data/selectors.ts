/*
 * Reads feeds, posts, comments, profiles and rights from the `posts` and `comments` state. A post
 * is stored in two parts: a base record shared by all feeds, and an interaction keyed by post and
 * feed together, so selectors that need the second part also take a `feedId`. Posts hold profile
 * IDs only, which are resolved against the stored profiles in a separate step. Data that isn't
 * loaded usually shows up as undefined, while flags and counts fall back to false or 0.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {
  selectCurrentUserAvatar,
  selectCurrentUserId,
  selectCurrentUserNickname,
} from '#/auth/currentUser/account';
import {addIds} from '#/core/lists';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import {makePostInteractionId} from './ids';
import type {EngagementName, PostInteraction, PostRecord, Reference} from './types';

type WithPostId = {postId?: string};
type WithPostIds = {postIds?: readonly string[]};
type WithFeedId = {feedId: string};
type WithProfileId = {profileId?: string};
type PostInFeedArgs = WithPostId & WithFeedId;

/**
 * Turns a selector for a whole record into a factory for selectors of single fields. The record
 * selector comes first, so that TypeScript knows the record type and can restrict `name` to its
 * keys. For example, `makeFieldSelector(selectBasePost)('body')` gives a selector for the body of
 * a post.
 */
const makeFieldSelector =
  <Props, R>(select: (state: RootState, props: Props) => R | undefined) =>
  <Name extends keyof R>(name: Name) =>
  (state: RootState, props: Props) =>
    select(state, props)?.[name];

// Posts and comments

export const selectPosts = (state: RootState) => state.posts.posts;
export const selectLastWrittenId = (state: RootState) => state.posts.lastWrittenId;
export const selectBasePost = (state: RootState, {postId}: WithPostId): PostRecord | undefined =>
  getOwn(selectPosts(state), postId);
/**
 * Keeps the length and order of `postIds`. An ID without a stored post leaves undefined at its
 * position, so callers must check each entry.
 */
export const selectBasePostsByIds = (state: RootState, {postIds = []}: WithPostIds) =>
  postIds.map(postId => selectBasePost(state, {postId}));

const makePostFieldSelector = makeFieldSelector(selectBasePost);
export const selectPostBody = makePostFieldSelector('body');
export const selectPostCreatedAt = makePostFieldSelector('created_at');
export const selectPostCreatorId = makePostFieldSelector('creator');
export const selectPostProfileId = makePostFieldSelector('profile');
export const selectPostMentions = makePostFieldSelector('mentions');
export const selectPostReferences = makePostFieldSelector('references');
export const selectPostIsObjectionable = makePostFieldSelector('objectionable');
export const selectIsPostHidden = (state: RootState, post: WithPostId) =>
  selectBasePost(state, post)?.status === 'hidden';
export const selectPostHiddenChildCount = (state: RootState, post: WithPostId) =>
  selectBasePost(state, post)?.hidden_child_count ?? 0;
export const selectPostEngagedProfiles = (state: RootState, {postId}: WithPostId) =>
  getOwn(state.posts.engagedProfilesByPosts, postId);

/**
 * A missing post, null `engagements` and a missing entry all end in the fallback, so false can
 * also mean that the post isn't loaded.
 */
const makeSelectHasEngaged = (name: EngagementName) => (state: RootState, post: WithPostId) =>
  selectBasePost(state, post)?.engagements?.[name]?.engaged ?? false;
const makeSelectEngagementCount = (name: EngagementName) => (state: RootState, post: WithPostId) =>
  selectBasePost(state, post)?.engagements?.[name]?.count ?? 0;
export const selectCurrentUserHasLiked = makeSelectHasEngaged('like');
export const selectCurrentUserHasReposted = makeSelectHasEngaged('repost');
export const selectCurrentUserHasCommented = makeSelectHasEngaged('comment');
export const selectLikeCount = makeSelectEngagementCount('like');
export const selectRepostCount = makeSelectEngagementCount('repost');
export const selectCommentCount = makeSelectEngagementCount('comment');
export const selectViewsCount = makeSelectEngagementCount('view');
export const selectTotalCommentCount = (state: RootState, post: WithPostId) =>
  selectCommentCount(state, post) - selectPostHiddenChildCount(state, post);

export const isEmbedReference = ({type}: Reference) => type === 'embed';
export const isImageUploadReference = ({type}: Reference) => type === 'image_upload';
export const isVideoReference = ({type}: Reference) => type === 'video';

// Feeds

const makeFeedFieldSelector = makeFieldSelector((state, {feedId}: WithFeedId) =>
  getOwn(state.posts.feeds, feedId),
);
export const selectFeedPostIds = makeFeedFieldSelector('postIds');
export const selectFeedHasMorePosts = makeFeedFieldSelector('hasMore');
export const selectPinnedPostId = (state: RootState, {feedId}: Partial<WithFeedId>) =>
  getOwn(state.posts.pinnedPosts, feedId);
/**
 * Without the check for undefined, a missing `postId` would equal the missing pin of a feed that
 * has none, and the result would be true.
 */
export const selectIsPinnedPost = (state: RootState, {postId, feedId}: Partial<PostInFeedArgs>) =>
  postId !== undefined && selectPinnedPostId(state, {feedId}) === postId;

/**
 * An undefined list stays undefined instead of turning into a list with just the pinned ID, so a
 * list that isn't loaded can still be told apart from an empty one. Without a pinned ID, the given
 * array itself is returned, not a copy.
 */
const movePinnedFirst = (ids: string[] | undefined, pinnedId?: string | null) =>
  ids && pinnedId ? addIds([pinnedId], ids) : ids;

/**
 * The limit is applied after the pinned post is added, so that post counts towards it: a limit of
 * 3 gives at most 3 IDs in total. `slice` creates a new array, and memoization keeps its reference
 * stable while the inputs are unchanged.
 */
export const selectSortedFeedPostIds = createSelector(
  [selectFeedPostIds, selectPinnedPostId, (_, {limit}: WithFeedId & {limit?: number}) => limit],
  // A limit of 0 means that there is no limit.
  (ids, pinnedId, limit) => movePinnedFirst(ids, pinnedId)?.slice(0, limit || undefined),
);

export const selectPostInteractions = (state: RootState) => state.posts.postInteractions;
/** Returns the fields of a post that depend on the feed, such as its latest reposts. */
export const selectPostInteraction = (
  state: RootState,
  {postId = '', feedId}: PostInFeedArgs,
): PostInteraction | undefined =>
  selectPostInteractions(state)[makePostInteractionId({postId, feedId})];
export const selectPostInteractionExists = (state: RootState, post: PostInFeedArgs) =>
  selectPostInteraction(state, post) !== undefined;
export const selectPostInteractionType = makeFieldSelector(selectPostInteraction)('type');
export const selectPostInteractionLastInteractedAt =
  makeFieldSelector(selectPostInteraction)('last_interacted_at');

/** Whether the post was loaded for this feed and isn't hidden. */
export const selectHasContent = (state: RootState, post: PostInFeedArgs) =>
  selectPostInteractionExists(state, post) &&
  selectBasePost(state, post) !== undefined &&
  !selectIsPostHidden(state, post);

/** Returns the reposts or comments that brought the post into this feed, if any. */
export const selectLeadingSocialInteraction = (state: RootState, post: PostInFeedArgs) =>
  Object.values(selectPostInteraction(state, post)?.socials ?? {})[0];

/**
 * Needs both parts: a post that was only stored for another feed gives undefined here. The
 * interaction is spread last, so it would win if both parts had a field of the same name.
 */
export const selectPost = createSelector(
  [selectBasePost, selectPostInteraction],
  (post, interaction) => post && interaction && {...post, ...interaction},
);
/**
 * Unlike `selectPost`, this doesn't require both parts. An ID without any stored data gives an
 * empty object, so there is one entry for each ID.
 */
export const selectPostsByIds = (state: RootState, {postIds, feedId}: WithPostIds & WithFeedId) =>
  postIds?.map(postId => ({
    ...selectBasePost(state, {postId}),
    ...selectPostInteraction(state, {postId, feedId}),
  }));

function getLatestTime(times: (number | undefined)[] = []): number | null {
  // `Math.max` returns NaN if an argument is undefined, so unknown times are removed first. For
  // example, [5, undefined, 9] gives 9.
  const knownTimes = times.filter(time => time !== undefined);
  // Without arguments, `Math.max` would return -Infinity, so null marks the case in which no time
  // is known.
  return knownTimes.length ? Math.max(...knownTimes) : null;
}

export const selectLatestPostCreatedAt = (state: RootState, feed: WithFeedId) =>
  getLatestTime(
    selectFeedPostIds(state, feed)?.map(postId => selectPostCreatedAt(state, {postId})),
  );
export const selectLatestPostInteractedAt = (state: RootState, {feedId}: WithFeedId) =>
  getLatestTime(
    selectFeedPostIds(state, {feedId})?.map(postId =>
      selectPostInteractionLastInteractedAt(state, {postId, feedId}),
    ),
  );

/** Creates a selector that returns true if nobody else posted in a feed in the last `days` days. */
export const makeSelectLatestIsOlderThan =
  (days: number) => (state: RootState, feed: WithFeedId) => {
    // Ignore posts by the user's own profiles, which `selectProfilesV2` returns.
    const postsOfOthers = selectBasePostsByIds(state, {
      postIds: selectFeedPostIds(state, feed),
    }).filter(post => !getOwn(selectProfilesV2(state), post?.profile));
    // Null means that no post with a known time is left, which counts as old, even if the feed
    // just isn't loaded. With `days` set to 7, a post that is exactly 7 days old also gives true.
    // The result depends on the clock, so it can change while the state stays the same.
    const latestTime = getLatestTime(postsOfOthers.map(post => post?.created_at));
    return latestTime === null || clientTimeNow() - latestTime >= days * IN_MILLISECONDS.ONE_DAY;
  };

// The comments of a post

export const selectComments = (state: RootState, {postId}: WithPostId) =>
  getOwn(state.comments.comments, postId);
export const selectPinnedCommentId = (state: RootState, {postId}: WithPostId) =>
  getOwn(state.comments.pinnedComments, postId);
export const selectIsPinnedComment = (
  state: RootState,
  comment: WithPostId & {commentId: string},
) => selectPinnedCommentId(state, comment) === comment.commentId;
/** Returns the creation time after which the next page of comments starts. */
export const selectCommentsLoadedUntil = (state: RootState, {postId}: WithPostId) =>
  getOwn(state.comments.loadedUntil, postId);
/**
 * Returns how many comments in the list must still be reloaded after a refresh. Usually ignores
 * comments that were written on this device. They are the newest comments, so all pages would have
 * to be reloaded to reach them.
 */
export function selectCommentsToReloadCount(state: RootState, post: WithPostId): number {
  const {createdAtById, createdHereIds, hasUnloadedOwnComment} = state.comments;
  // Without a stored time, Infinity makes the comparison in `mustReload` false for every comment,
  // so the count is 0.
  const loadedUntil = selectCommentsLoadedUntil(state, post) ?? Infinity;
  const shouldReloadOwn = getOwn(hasUnloadedOwnComment, post.postId);
  // For example, `loadedUntil` is 100 and the list has comments from 90, 110 and 120, the last one
  // written on this device. Only the comment from 110 counts, so the result is 1. If
  // `hasUnloadedOwnComment` is set for the post, the one from 120 counts too and the result is 2.
  const mustReload = (id: string) =>
    (createdAtById[id] ?? 0) > loadedUntil && (shouldReloadOwn || !createdHereIds.includes(id));
  return selectComments(state, post)?.filter(mustReload).length ?? 0;
}
/**
 * Whether there is a pinned comment that isn't in the list, for example because its page hasn't
 * been loaded yet.
 */
export function selectIsPinnedCommentMissing(state: RootState, post: WithPostId): boolean {
  const pinnedId = selectPinnedCommentId(state, post);
  // If there is a pinned ID but no comment list yet, the result is true. Without a pinned ID,
  // nothing can be missing.
  return Boolean(pinnedId && !selectComments(state, post)?.includes(pinnedId));
}
export const selectSortedCommentIds = createSelector(
  [selectComments, selectPinnedCommentId],
  movePinnedFirst,
);

/**
 * Creates a selector for the comments to show. Omits hidden comments. Also omits deleted comments,
 * because an outdated response might have added them to the list again.
 */
export const makeSelectVisibleCommentIds = () =>
  createStableSelector([selectSortedCommentIds, selectPosts], (ids, posts) =>
    ids?.filter(id => posts[id] && posts[id].status !== 'hidden'),
  );

// Profiles and rights

export const selectProfiles = (state: RootState) => state.posts.profiles;
/**
 * For the user ID "42", this is "42_user". An undefined user ID gives "feed_user", the ID of the
 * home feed.
 */
const selectOwnProfileId = (state: RootState) =>
  makeSocialProfileId({id: selectCurrentUserId(state)});
/**
 * Uses the name and avatar of the account, because the name and avatar in loaded posts might be
 * outdated.
 */
const selectOwnProfile = createSelector(
  [
    state => getOwn(selectProfiles(state), selectOwnProfileId(state)),
    selectCurrentUserNickname,
    selectCurrentUserAvatar,
  ],
  (profile, name = profile?.name, avatar = profile?.avatar) =>
    profile && {...profile, name, avatar},
);
/**
 * Sends the user's own ID through `selectOwnProfile`, so posts and mentions show the current
 * account data. The result is still undefined if that profile isn't stored, even when the account
 * has a name.
 */
export const selectProfile = (state: RootState, {profileId}: WithProfileId) =>
  profileId === selectOwnProfileId(state)
    ? selectOwnProfile(state)
    : getOwn(selectProfiles(state), profileId);
export const selectPostProfile = (state: RootState, post: WithPostId) =>
  selectProfile(state, {profileId: selectPostProfileId(state, post)});
export const selectPostCreator = (state: RootState, post: WithPostId) =>
  selectProfile(state, {profileId: selectPostCreatorId(state, post)});
/**
 * A profile that isn't stored becomes an empty array, which `flatMap` drops. The result can
 * therefore be shorter than the list of mentions, but has no gaps.
 */
export const selectMentionedProfiles = (state: RootState, post: WithPostId) =>
  selectPostMentions(state, post)?.flatMap(profileId => selectProfile(state, {profileId}) ?? []) ??
  [];

export const selectProfilesV2 = (state: RootState) => state.posts.profilesV2.profiles;
/** Whether the user's rights haven't been loaded yet. */
export const selectAreOwnProfilesMissing = (state: RootState) =>
  state.posts.profilesV2.isZelvanAdmin === undefined;
/**
 * Also false while the rights aren't loaded yet. `selectAreOwnProfilesMissing` tells the two cases
 * apart.
 */
export const selectCanAdminPosts = (state: RootState) =>
  state.posts.profilesV2.isZelvanAdmin ?? false;
export const selectFilterSensitiveContentSetting = (state: RootState) =>
  state.posts.userSettings.filterSensitiveContent;

type ProfileRight = 'can_post' | 'can_comment' | 'can_repost' | 'can_stats';

/** Creates a selector that checks whether the user has this right for one of their profiles. */
const makeSelectHasRight =
  (right: ProfileRight) =>
  (state: RootState, {profileId}: WithProfileId) =>
    getOwn(selectProfilesV2(state), profileId)?.[right] ?? false;
/**
 * Returns profile IDs, not profiles. `filter` builds a new array on each run, so memoization is
 * needed to keep the reference stable until the profiles change.
 */
const makeSelectProfilesWithRight = (right: ProfileRight) =>
  createSelector([selectProfilesV2], profiles =>
    Object.keys(profiles).filter(id => profiles[id]?.[right]),
  );

export const selectCanPostAs = makeSelectHasRight('can_post');
export const selectCanCommentAs = makeSelectHasRight('can_comment');
/**
 * Admins pass for any profile ID, including profiles that aren't among their own.
 */
export const selectCanSeeStats = (state: RootState, profile: WithProfileId) =>
  selectCanAdminPosts(state) || makeSelectHasRight('can_stats')(state, profile);
export const selectProfilesCanPost = makeSelectProfilesWithRight('can_post');
export const selectProfilesCanComment = makeSelectProfilesWithRight('can_comment');
export const selectProfilesCanRepost = makeSelectProfilesWithRight('can_repost');
export const selectCanPost = (state: RootState) => selectProfilesCanPost(state).length > 0;
export const selectCanComment = (state: RootState) => selectProfilesCanComment(state).length > 0;
