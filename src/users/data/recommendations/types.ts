export interface RecommendedFriend {
  id: string;
  guid?: string;
  nickname?: string;
  avatar?: string;
}

/** A recommended user or organizer, with facts that explain the recommendation. */
export interface RecommendedFollowship {
  id: string;
  /** "user" or a type of organizer. Organizers have a `name` instead of a `nickname`. */
  type?: string;
  nickname?: string;
  name?: string;
  avatar?: string;
  verified?: boolean;
  /** Whether this user or organizer has posted recently. */
  poster?: boolean;
  /** Whether the user plays in the professional league. */
  sarpoPlayer?: boolean;
  mutualFriendsCount?: number;
  followersCount?: number;
}
