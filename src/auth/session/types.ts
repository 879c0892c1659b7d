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

/** What plays when a match is found, in the order of the settings screen. */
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

/** Texts that hold decimal numbers; any may be missing. */
export interface BirthDate {
  date?: string;
  month?: string;
  year?: string;
}

/** What the users service says of the signed-in user, as sent. */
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
  /** When the e-mail address was first proved. */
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

/** The signed-in user's own account: what the service sent, and what the app derives from it. */
export interface SessionRecord
  extends Omit<SessionPayload, 'pending_friend_requests' | 'pending_friendship'> {
  guid: string;
  membership: {type: MembershipType};
  zelvan_points: number;
  games: Record<string, GameProfile>;
  platforms: Record<string, unknown>;
  friends_ids: string[];
  /** Users who asked to be friends. */
  pending_friend_requests: string[];
  /** Users who were asked to be friends. */
  pending_friendship: string[];
  pending_friends: unknown[];
  pending_friendship_requests: unknown[];
  matches_played: number;
}
