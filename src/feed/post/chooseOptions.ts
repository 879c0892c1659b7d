/*
 * Works out what the current user may do with a post or comment. The selectors read the facts from
 * the store and gather them in a PostRelation, and a pure function turns that into an ordered list
 * of option names. The block target serves twice: its two IDs tell whether the user is the author,
 * and it is the key for looking up an existing block.
 */
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsZelvanAdmin} from '#/auth/currentUser/roles';
import * as select from '#/feed/data/selectors';
import {selectBlock} from '#/users/data/blocks/selectors';
import type {BlockTarget} from '#/users/data/blocks/types';
import type {DisplayedPost} from './tracking';

/** How the user stands to a post or a comment. */
export interface PostRelation {
  /** They wrote it as themselves. */
  isAuthor?: boolean;
  /** They may post as its author. */
  isOwner?: boolean;
  isPostsAdmin?: boolean;
  isPlatformAdmin?: boolean;
  canSeeStats?: boolean;
  canPin?: boolean;
  canHide?: boolean;
  /**
   * Only read together with canPin, where it decides between "pin" and "unpin".
   */
  isPinned?: boolean;
  isSensitive?: boolean;
  isBlocked?: boolean;
}

/** What the user may do with it, in the order of the sheet. */
export const chooseOptions = (standing: PostRelation) =>
  (
    [
      standing.canSeeStats && 'stats',
      standing.canPin && (standing.isPinned ? 'unpin' : 'pin'),
      standing.canHide && !standing.isOwner && 'hide',
      !standing.isAuthor && 'report',
      (standing.isOwner || standing.isPostsAdmin) && 'delete',
      standing.isPlatformAdmin && (standing.isSensitive ? 'unmark' : 'mark'),
      !standing.isAuthor && (standing.isBlocked ? 'unblock' : 'block'),
    ] as const
  ).flatMap(option => option || []);

/**
 * The constant tuple keeps its literals and flatMap drops the falsy entries, so this union follows
 * the list. A record keyed by it must cover each new option to compile.
 */
export type OptionName = ReturnType<typeof chooseOptions>[number];

/**
 * A comment belongs to the one who created it, a post to the profile it was published under.
 */
export const selectAuthorId = (state: RootState, {id: postId, isComment}: DisplayedPost) =>
  (isComment ? select.selectPostCreatorId : select.selectPostProfileId)(state, {postId});

/**
 * Undefined while there is no current user or the author's profile is not in the store. The user
 * then counts neither as the author nor as blocking them.
 */
export function selectBlockTarget(state: RootState, shown: DisplayedPost): BlockTarget | undefined {
  const userId = selectCurrentUserId(state);
  const author = select.selectProfile(state, {profileId: selectAuthorId(state, shown)});
  if (!userId || !author) return undefined;
  return {userId, entityId: author.id, entityType: author.type === 'user' ? 'user' : 'organizer'};
}

/**
 * Builds a new array on each call, so a subscriber that compares by reference sees a change every
 * time.
 */
export function selectOptions(state: RootState, shown: DisplayedPost): OptionName[] {
  const {id: postId, feedId, isComment, singlePostView} = shown;
  const profileId = selectAuthorId(state, shown);
  const target = selectBlockTarget(state, shown);
  const isOwner = select.selectCanPostAs(state, {profileId});
  // For a comment, feedId is the ID of the post it belongs to, so this checks the rights on that
  // post. It is falsy for a post, which therefore never offers "hide".
  const ownsPost =
    isComment &&
    select.selectCanPostAs(state, {profileId: select.selectPostProfileId(state, {postId: feedId})});
  // For example, a user without admin rights who sees their own comment under another's post,
  // outside the single view, gets only "delete".
  return chooseOptions({
    isOwner,
    isAuthor: target !== undefined && target.entityId === target.userId,
    isPostsAdmin: select.selectCanAdminPosts(state),
    isPlatformAdmin: selectIsZelvanAdmin(state),
    canSeeStats: singlePostView && select.selectCanStats(state, {profileId}),
    canPin: isComment ? ownsPost : isOwner && profileId === feedId,
    canHide: ownsPost,
    isPinned: isComment
      ? select.selectIsPinnedComment(state, {postId: feedId, commentId: postId})
      : select.selectIsPinnedPost(state, {postId, feedId}),
    isSensitive: select.selectPostIsObjectionable(state, {postId}),
    isBlocked: Boolean(target && selectBlock(state, target)),
  });
}
