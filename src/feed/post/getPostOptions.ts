import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsZelvanAdmin} from '#/auth/currentUser/roles';
import * as select from '#/feed/data/selectors';
import {selectBlock} from '#/users/data/blocks/selectors';
import type {BlockTarget} from '#/users/data/blocks/types';
import type {DisplayedPost} from './useTracking';

/** Facts about the user and a post or comment. They determine which options the user has. */
export interface PostRelation {
  /** Whether the user published the post as themselves. */
  isAuthor?: boolean;
  /** Whether the user can post as the author, for example as an organizer. */
  isOwner?: boolean;
  isPostsAdmin?: boolean;
  isPlatformAdmin?: boolean;
  canSeeStats?: boolean;
  canPin?: boolean;
  canHide?: boolean;
  isPinned?: boolean;
  isSensitive?: boolean;
  isBlocked?: boolean;
}

/** Returns the available options in the order in which the sheet shows them. */
export const getPostOptions = (relation: PostRelation) =>
  (
    [
      relation.canSeeStats && 'stats',
      relation.canPin && (relation.isPinned ? 'unpin' : 'pin'),
      relation.canHide && !relation.isOwner && 'hide',
      !relation.isAuthor && 'report',
      (relation.isOwner || relation.isPostsAdmin) && 'delete',
      relation.isPlatformAdmin && (relation.isSensitive ? 'unmark' : 'mark'),
      !relation.isAuthor && (relation.isBlocked ? 'unblock' : 'block'),
    ] as const
  ).flatMap(option => option || []);

export type OptionName = ReturnType<typeof getPostOptions>[number];

export const selectAuthorId = (state: RootState, {id: postId, isComment}: DisplayedPost) =>
  (isComment ? select.selectPostCreatorId : select.selectPostProfileId)(state, {postId});

export function selectBlockTarget(state: RootState, post: DisplayedPost): BlockTarget | undefined {
  const userId = selectCurrentUserId(state);
  const author = select.selectProfile(state, {profileId: selectAuthorId(state, post)});
  if (!userId || !author) return undefined;
  return {userId, entityId: author.id, entityType: author.type === 'user' ? 'user' : 'organizer'};
}

/**
 * Returns the options that the user has for a post or comment. The owner of a post is anyone who
 * can post as its author, for example as an organizer. For a comment, `feedId` is the ID of its
 * post.
 */
export function selectPostOptions(state: RootState, post: DisplayedPost): OptionName[] {
  const {id: postId, feedId, isComment, singlePostView} = post;
  const profileId = selectAuthorId(state, post);
  const blockTarget = selectBlockTarget(state, post);
  const isOwner = select.selectCanPostAs(state, {profileId});
  const isOwnerOfCommentedPost =
    isComment &&
    select.selectCanPostAs(state, {profileId: select.selectPostProfileId(state, {postId: feedId})});
  return getPostOptions({
    isOwner,
    isAuthor: blockTarget !== undefined && blockTarget.entityId === blockTarget.userId,
    isPostsAdmin: select.selectCanAdminPosts(state),
    isPlatformAdmin: selectIsZelvanAdmin(state),
    canSeeStats: singlePostView && select.selectCanSeeStats(state, {profileId}),
    canPin: isComment ? isOwnerOfCommentedPost : isOwner && profileId === feedId,
    canHide: isOwnerOfCommentedPost,
    isPinned: isComment
      ? select.selectIsPinnedComment(state, {postId: feedId, commentId: postId})
      : select.selectIsPinnedPost(state, {postId, feedId}),
    isSensitive: select.selectPostIsObjectionable(state, {postId}),
    isBlocked: Boolean(blockTarget && selectBlock(state, blockTarget)),
  });
}
