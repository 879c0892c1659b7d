export interface RecommendedFriend {
  id: string;
  guid?: string;
  nickname?: string;
  avatar?: string;
}

/** A user or an organizer to follow, and why. */
export interface RecommendedFollowship {
  id: string;
  /** Whatever is no "user" is an organizer, and has a `name`. */
  type?: string;
  nickname?: string;
  name?: string;
  avatar?: string;
  verified?: boolean;
  /** Has posted recently. */
  poster?: boolean;
  /** Plays in the professional league. */
  sarpoPlayer?: boolean;
  mutualFriendsCount?: number;
  followersCount?: number;
}
