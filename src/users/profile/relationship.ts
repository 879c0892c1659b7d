/*
 * Decides which actions a profile offers, as a pure function of the relationship. The friendship
 * status and the block are judged separately, and their actions are joined in menu order.
 */
import type {FriendshipStatus} from '#/auth/currentUser/friends';

/** The signed-in user's relationship with another user. */
export interface Relationship {
  isSelf: boolean;
  status: FriendshipStatus;
  /** Whether the other user has sent a friend request that is still unanswered. */
  hasIncomingRequest: boolean;
  isBlocked: boolean;
}

export type ProfileAction =
  | 'accept_friendship'
  | 'decline_friendship'
  | 'add_friend'
  | 'invite_team'
  | 'remove_friend'
  | 'message_friend'
  | 'block'
  | 'unblock'
  | 'connected_accounts';

function getFriendshipActions({status, hasIncomingRequest}: Relationship): ProfileAction[] {
  // The status goes first: for friends or a pending request, `hasIncomingRequest` isn't looked at.
  if (status === 'friends') return ['invite_team', 'remove_friend', 'message_friend'];
  if (status === 'pending') return [];
  return hasIncomingRequest ? ['accept_friendship', 'decline_friendship'] : ['add_friend'];
}

export function getProfileActions(relationship: Relationship): ProfileAction[] {
  if (relationship.isSelf) return ['connected_accounts'];
  // Each call returns a new array, so pushing to it can't affect other callers. A friend who isn't
  // blocked gets neither "block" nor "unblock".
  const actions = getFriendshipActions(relationship);
  if (relationship.isBlocked) actions.push('unblock');
  else if (relationship.status !== 'friends') actions.push('block');
  return [...actions, 'connected_accounts'];
}
