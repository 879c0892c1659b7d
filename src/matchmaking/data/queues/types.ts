import type {LocalizedTexts} from '#/l10n/getLocalizedText';

/** The type of entity that owns a queue. Matches have a different `EntityType`. */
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
  /** In minutes. */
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

/** A matchmaking queue as returned by the queue service. */
export interface QueueRecord {
  id: string;
  entityId?: string;
  entityType?: EntityType;
  open?: boolean;
  /** If true, players can't join at the moment, even if the queue is open. */
  paused?: boolean;
  noOfPlayers?: number;
  matchConfiguration?: MatchConfiguration | null;
  banSetting?: BanSetting | null;
  gameMetaRestrictions?: Record<string, unknown> | null;
  joinType?: {maxParty?: number} | null;
  superMatchRequirement?: Record<string, unknown> | null;
  superMatchEnabled?: boolean;
  /** `playerJoin` contains the hub roles that are allowed to join. */
  permissions?: {playerJoin?: string[] | null} | null;
  anticheatRequired?: boolean;
  calculateElo?: boolean;
  queueAlgorithm?: {geoLabel?: LocalizedTexts | null} | null;
  captainSelection?: 'roleBased' | 'random' | 'ranking' | 'elo';
  [field: string]: unknown;
}

/** A queue that the user is in. */
export interface QueuePlayerEntry {
  queueId: string;
  entityId: string;
  entityType: EntityType;
  /** When the user joined, as an ISO string. */
  insertedAt: string;
}

/** The queue that the user can't join again yet. Both fields are null if there is no cooldown. */
export interface QueueCooldown {
  queueId: string | null;
  /** When the cooldown ends according to the server, as an ISO string or in epoch milliseconds. */
  cooldown: string | number | null;
}

/** All queues that the user is in, and the latest cooldown. */
export interface UserQueueEntry {
  players?: QueuePlayerEntry[] | null;
  lastPlayed?: QueueCooldown | null;
}
