/** The types of entities that can have leaderboards and leagues. */
export const EntityType = {
  Matchmaking: 'matchmaking',
  Championship: 'championship',
  Hub: 'hub',
} as const;
export type EntityType = (typeof EntityType)[keyof typeof EntityType];

export const LeaderboardStatus = {
  Upcoming: 'UPCOMING',
  Ongoing: 'ONGOING',
  Finished: 'FINISHED',
} as const;
export type LeaderboardStatus = (typeof LeaderboardStatus)[keyof typeof LeaderboardStatus];

export const LeaderboardType = {
  Championship: 'championship',
  HubGeneral: 'hub_general',
  HubSeason: 'hub_season',
  Event: 'event',
  League: 'league',
  Clan: 'clan',
} as const;
export type LeaderboardType = (typeof LeaderboardType)[keyof typeof LeaderboardType];

export const LeaderboardRankingType = {Team: 'team', Solo: 'solo', Community: 'community'} as const;
export type LeaderboardRankingType =
  (typeof LeaderboardRankingType)[keyof typeof LeaderboardRankingType];

export const LeaderboardPointsType = {Flat: 'flat', Ranking: 'ranking'} as const;
export type LeaderboardPointsType =
  (typeof LeaderboardPointsType)[keyof typeof LeaderboardPointsType];

export const PrizeType = {Custom: 'CUSTOM', Points: 'POINTS', ShopItem: 'SHOP_ITEM'} as const;
export type PrizeType = (typeof PrizeType)[keyof typeof PrizeType];

export const ScheduleType = {
  Single: 'SINGLE',
  Monthly: 'MONTHLY',
  Weekly: 'WEEKLY',
  Daily: 'DAILY',
} as const;
export type ScheduleType = (typeof ScheduleType)[keyof typeof ScheduleType];

export const ProbabilityLabelType = {
  Favored: 'FAVORED',
  SlightlyFavored: 'SLIGHTLY_FAVORED',
} as const;
export type ProbabilityLabelType = (typeof ProbabilityLabelType)[keyof typeof ProbabilityLabelType];

export interface Leaderboard {
  id: string;
  leaderboard_name?: string;
  /** "ffa" means free-for-all. */
  leaderboard_mode?: string;
  status?: LeaderboardStatus;
  /** The season's number, starting at 1. */
  season?: number;
  /** The number of ranked players or teams. */
  size?: number;
  /** The id of the entity that the leaderboard belongs to, such as a tournament. */
  entity_id?: string;
  group?: number;
  /** Null if the leaderboard covers all rounds of the group. */
  round?: number | null;
  bracket_placement?: number;
  /** The last position that advances to the next round. */
  delimiter?: number;
}

export interface RankingPrize {
  type?: PrizeType;
  zelvan_points?: number;
  name?: string;
  url?: string;
  image_url?: string;
}

export interface Ranking {
  id: string;
  leaderboard_id?: string;
  position?: number;
  played?: number;
  won?: number;
  lost?: number;
  points?: number;
  prizes?: RankingPrize[] | null;
  custom?: {kills?: number; placement_points?: number} | null;
  /** The ranked player or team. */
  placement?: {
    entity_id?: string;
    entity_name?: string;
    entity_avatar?: string;
    entity_skill_level?: number;
    entity_verified?: boolean;
    /** "team" if a team is ranked. `roster_ids` then contains the ids of the team's players. */
    type?: string;
    roster_ids?: string[] | null;
  } | null;
}

export interface RankingsPage {
  leaderboard?: Leaderboard | null;
  rankings?: Ranking[] | null;
}

/** The leaderboards of a tournament or hub. */
export interface EntityLeaderboards {
  eventLeaderboards?: Leaderboard[] | null;
  currentLeaderboard?: Leaderboard | null;
  latestLeaderboard?: Leaderboard | null;
}

export interface EntityRef {
  entityType: EntityType;
  entityId: string;
}

/** Identifies one of an entity's leaderboards, either by id or by type and season. */
export interface LeaderboardChoice extends EntityRef {
  leaderboardType?: LeaderboardType;
  leaderboardId?: string;
  season?: number;
}

export interface PageArgs {
  limit?: number;
  offset?: number;
}
