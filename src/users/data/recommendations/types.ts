export interface RecommendedFriend {
  id: string;
  guid?: string;
  nickname?: string;
  avatar?: string;
}
