/** Whether the signed-in user follows a user or an organizer. */
export interface Followship {
  id: string;
  following: boolean;
  followersCount: number;
}

/**
 * The profile to follow or unfollow. Both `userId` and `entityId` can be the ID of a user or an
 * organizer.
 */
export interface FollowChange {
  userId?: string;
  entityId?: string;
  conversionPoint?: string;
  refId?: string;
}
