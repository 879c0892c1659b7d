import type {RootState} from '#/app/rootReducer';

interface WithUserId {
  userId: string;
}

export type FriendshipStatus = 'pending' | 'friends' | 'none';

export const selectFriendsIds = (state: RootState) => state.session?.friends_ids;
export const selectFriendsCount = (state: RootState) => selectFriendsIds(state)?.length;
export const selectIsFriend = (state: RootState, userId: string) =>
  selectFriendsIds(state)?.includes(userId);

/** Returns the IDs of users who have sent a friend request to the signed-in user. */
export const selectPendingFriendRequests = (state: RootState) =>
  state.session?.pending_friend_requests;
export const selectIsPendingIncomingFriendRequest = (state: RootState, userId: string) =>
  selectPendingFriendRequests(state)?.includes(userId);
export const selectHasPendingFriendRequest = selectIsPendingIncomingFriendRequest;

/** Whether the signed-in user has sent this user a friend request that is still pending. */
export const selectIsPendingOutgoingFriendRequest = (state: RootState, userId: string) =>
  state.session?.pending_friendship?.includes(userId);
export const selectIsPendingFriend = (state: RootState, {userId}: WithUserId): boolean =>
  selectIsPendingOutgoingFriendRequest(state, userId) ?? false;
export const makeSelectIsPendingOutgoingFriendRequest = () => selectIsPendingFriend;

export function selectFriendshipStatus(state: RootState, {userId}: WithUserId): FriendshipStatus {
  if (selectIsPendingFriend(state, {userId})) return 'pending';
  return selectIsFriend(state, userId) ? 'friends' : 'none';
}
