import type {
  BirthDate,
  GameProfile,
  MatchingSound,
  MembershipType,
  SessionPayload,
} from '#/auth/session/types';

export type Socials = Record<string, {value?: string} | undefined>;

/** The network format of a user. Many fields are set only for the signed-in user. */
export interface UserV1 extends Omit<SessionPayload, 'platforms'> {
  platforms?: {steam?: {id?: string; id64?: string} | null} | null;
  socials?: Socials | null;
  user_type?: 'user' | 'guest';
  [field: string]: unknown;
}

export interface UserGameProfile {
  gameId?: string;
  gameName?: string;
  region?: string;
  skillLevel?: number;
  zelvanElo?: number;
  tags?: string[] | null;
}

/** The full record of any user. For the signed-in user's own account, use the session instead. */
export interface User<Game = UserGameProfile> {
  guid: string;
  entityType: 'user';
  nickname?: string;
  avatar?: string;
  coverImageUrl?: string;
  country?: string;
  /** The ID of the user's featured game, which comes first in the list of their games. */
  flag?: string;
  verified?: boolean;
  userType?: 'user' | 'guest';
  status?: string;
  registrationStatus?: string;
  about?: string;
  website?: string;
  socials?: Socials | null;
  streaming: {twitchId?: string};
  steamId?: string;
  steamId64?: string;
  games?: Record<string, Game> | null;
  lastQuickMatches: Record<string, {region?: string}>;
  memberships?: MembershipType[] | null;
  membership: {type: MembershipType};
  zelvanPoints?: number;
  friendsIds?: string[] | null;
  pendingFriendshipRequests?: unknown[] | null;
  matchingSound?: MatchingSound;
  settings?: {language?: string} | null;
  timezone?: string;
  email?: string;
  emailVerified?: boolean;
  phone?: string;
  phoneVerified?: boolean;
  mfa?: unknown;
  firstname?: string;
  lastname?: string;
  gender?: string;
  birthdate?: BirthDate | null;
  address?: string;
  city?: string;
  postalCode?: string;
  newsletterMarketing?: boolean;
  notificationTournamentJoinedStarts?: boolean;
  activeTeamId?: string;
  tags?: string[] | null;
  activatedAt?: string;
  createdAt?: string;
  updatedAt?: string;
  updatedBy?: string;
  version?: number;
  ongoingRooms: Record<string, never>;
  ongoingTournaments: Record<string, never>;
  /** `steamFriendsCount` and `postsCount` are loaded by separate requests. */
  steamFriendsCount?: number;
  postsCount?: number;
}

/**
 * The response after an account was created or changed. Its game profiles keep their snake case
 * keys, because the session stores them in this format.
 */
export type SavedUser = User<GameProfile>;

export interface NewAccount {
  email: string;
  nickname: string;
  password?: string;
  activation_code?: string;
  [field: string]: unknown;
}
