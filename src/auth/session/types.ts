export const UserRole = {
  Admin: 'admin',
  GameAdmin: 'gameadmin',
  Championship: 'championships',
  FeatureFlag: 'featureFlags',
  MatchmakingAdmin: 'mmadmin',
  CampaignAdmin: 'campaigns',
  Leaderboards: 'leaderboards',
  Hubs: 'hubs',
  Organizers: 'organizers',
} as const;

export const Permission = {
  FeatureFlag: 'featureflags',
  GameServerAdmin: 'gameserveradmin',
  SubscriptionManager: 'subscriptionmanager',
  adminOwner: 'adminowner',
  ImageAdmin: 'imageadmin',
  WatchAdmin: 'watchadmin',
  WatchOps: 'watchops',
  MatchModerationAdmin: 'matchmoderationadmin',
  NicknameBlacklistRead: 'nicknameblacklistread',
  NicknameBlacklistEdit: 'nicknameblacklistedit',
  GameAdmin: 'gameadmin',
  QueueAdmin: 'queueadmin',
} as const;
export type Permission = (typeof Permission)[keyof typeof Permission];

/** The sounds that the user can choose for a found match, in the order of the settings screen. */
export const MatchingSound = {
  FoundTone: 'found-tone',
  FoundToneSilly: 'found-tone-silly',
  LargeCrowd: 'large-crowd',
  LoneWolfHowling: 'lone-wolf-howling',
  RadioImpactSwirl: 'radio-impact-swirl',
  ThunderClap: 'thunder-clap',
  WhooshWhip: 'whoosh-whip',
} as const;
export type MatchingSound = (typeof MatchingSound)[keyof typeof MatchingSound];

export type MembershipType = 'free' | 'premium' | 'unlimited' | 'plus' | 'drevik';

export interface GameProfile {
  game_id?: string;
  /** The player's name in the game. */
  game_name?: string;
  region?: string;
  region_updated_at?: string;
  skill_level?: number;
  zelvan_elo?: number;
  tags?: string[] | null;
}

/** Each part is a number in a string, such as "24". */
export interface BirthDate {
  date?: string;
  month?: string;
  year?: string;
}

/** The signed-in user's account in the format of the users service. */
export interface SessionPayload {
  id: string;
  nickname?: string;
  avatar?: string;
  cover_image_url?: string;
  email?: string;
  email_verified?: boolean;
  verified?: boolean;
  country?: string;
  geolocation?: {country_code?: string} | null;
  city?: string;
  address?: string;
  postal_code?: string;
  firstname?: string;
  lastname?: string;
  gender?: string;
  timezone?: string;
  phone?: string;
  about?: string;
  created_at?: string;
  /** When the user first verified an e-mail address. */
  confirmed_at?: string;
  flag?: string;
  birthdate?: BirthDate | null;
  settings?: {language?: string} | null;
  roles?: string[] | null;
  tags?: string[] | null;
  memberships?: MembershipType[] | null;
  zelvan_points?: number;
  games?: Record<string, GameProfile> | null;
  platforms?: Record<string, unknown> | null;
  friends?: string[] | null;
  pending_friend_requests?: {user_id: string}[] | null;
  pending_friendship?: {user_id: string}[] | null;
  pending_friends?: unknown[] | null;
  pending_friendship_requests?: unknown[] | null;
  matching_sound?: MatchingSound;
  streaming?: {twitch_id?: string} | null;
  active_team_id?: string;
}

/** The signed-in user's account in the store, with additional fields from `mapSession.ts`. */
export interface SessionRecord
  extends Omit<SessionPayload, 'pending_friend_requests' | 'pending_friendship'> {
  guid: string;
  membership: {type: MembershipType};
  zelvan_points: number;
  games: Record<string, GameProfile>;
  platforms: Record<string, unknown>;
  friends_ids: string[];
  /** IDs of users who have sent a friend request to the signed-in user. */
  pending_friend_requests: string[];
  /** IDs of users to whom the signed-in user has sent a friend request. */
  pending_friendship: string[];
  pending_friends: unknown[];
  pending_friendship_requests: unknown[];
  matches_played: number;
}
