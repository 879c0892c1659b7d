import type {LocalizedTexts} from '#/l10n/getLocalizedText';

/** What kind of thing owns a queue. The match service has kinds of its own. */
export const EntityType = {Matchmaking: 'matchmaking', Hub: 'hub'} as const;
export type EntityType = (typeof EntityType)[keyof typeof EntityType];

export const PlayerType = {Solo: 'solo', Party: 'party', Premade: 'premade'} as const;
export type PlayerType = (typeof PlayerType)[keyof typeof PlayerType];

export const IGameMetaRestrictionField = {
  GameLevel: 'game_level',
  GameExperience: 'game_experience',
  GameMinutesPlayed: 'game_minutes_played',
  PlatformAccountCreatedAt: 'platform_account_created_at',
  PlatformXP: 'platform_xp',
  PlatformFriendsCount: 'platform_friends_count',
  MainCollectiblesCount: 'main_collectibles_count',
} as const;

export const DisqualificationReason = {
  FriendlyFire: 'FRIENDLY_FIRE',
  BugExploit: 'BUG_EXPLOIT',
} as const;

export interface Ban {
  enabled?: boolean;
  /** Minutes. */
  banLength?: number;
}

export interface BanSetting {
  leaver?: Ban | null;
  noAccept?: Ban | null;
  noPick?: Ban | null;
  noShow?: Ban | null;
  noVoting?: Ban | null;
  disqualified?: Ban[] | null;
}

export interface MatchConfiguration {
  overview?: {name?: string; region?: string; label?: LocalizedTexts | null} | null;
  tree?: Record<string, unknown> | null;
}

/** A matchmaking queue as the service sends it. */
export interface QueueRecord {
  id: string;
  entityId?: string;
  entityType?: EntityType;
  open?: boolean;
  /** An open queue that is paused takes nobody either. */
  paused?: boolean;
  noOfPlayers?: number;
  matchConfiguration?: MatchConfiguration | null;
  banSetting?: BanSetting | null;
  gameMetaRestrictions?: Record<string, unknown> | null;
  joinType?: {maxParty?: number} | null;
  superMatchRequirement?: Record<string, unknown> | null;
  superMatchEnabled?: boolean;
  /** The hub roles whose holders may join. */
  permissions?: {playerJoin?: string[] | null} | null;
  anticheatRequired?: boolean;
  calculateElo?: boolean;
  queueAlgorithm?: {geoLabel?: LocalizedTexts | null} | null;
  captainSelection?: 'roleBased' | 'random' | 'ranking' | 'elo';
  [field: string]: unknown;
}

/** One queue that the user is in. */
export interface QueuePlayerEntry {
  queueId: string;
  entityId: string;
  entityType: EntityType;
  /** When the user came in, as an ISO text. */
  insertedAt: string;
}

/** The queue that the user may not join again yet; both null when there is none. */
export interface LastPlayed {
  queueId: string | null;
  /** When the cooldown ends by the server's clock: an ISO text, or epoch milliseconds. */
  cooldown: string | number | null;
}

/** All queues that the user is in. */
export interface UserQueueEntry {
  players?: QueuePlayerEntry[] | null;
  lastPlayed?: LastPlayed | null;
}
