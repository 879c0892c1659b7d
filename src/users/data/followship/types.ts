/** What the signed-in user is to a user or an organizer. */
export interface Followship {
  id: string;
  following: boolean;
  followersCount: number;
}

/** Whom to follow or unfollow. Either id may be a user's or an organizer's. */
export interface FollowChange {
  userId?: string;
  entityId?: string;
  conversionPoint?: string;
  refId?: string;
}
