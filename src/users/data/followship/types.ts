/** Whether the signed-in user follows a user or an organizer. */
export interface Followship {
  id: string;
  following: boolean;
  /** Missing if the user has followed or unfollowed the profile before the record was loaded. */
  followersCount?: number;
}

/** The user or organizer to follow or unfollow. The ID can be in `entityId` or in `userId`. */
export interface FollowChange {
  userId?: string;
  entityId?: string;
  conversionPoint?: string;
  refId?: string;
}
