import type {MatchOverview} from '#/matchmaking/data/match/types';
import type {SettingsTree} from '../settings/tree';

export const ChampionshipStatus = {
  Created: 'created',
  Join: 'join',
  Checkin: 'checkin',
  Seeding: 'seeding',
  Adjustment: 'adjustment',
  Scheduling: 'scheduling',
  Started: 'started',
  Finished: 'finished',
  Paid: 'paid',
  Cancelled: 'cancelled',
} as const;
export type ChampionshipStatus = (typeof ChampionshipStatus)[keyof typeof ChampionshipStatus];

/** The format of a championship. */
export const ChampionshipType = {
  Default: 'default',
  Legacy: 'legacy',
  Bracket: 'bracket',
  RoundRobin: 'roundRobin',
  Swiss: 'swiss',
  Stage: 'stage',
  FfaLeague: 'ffaLeague',
  DoubleElimination: 'doubleElimination',
} as const;
export type ChampionshipType = (typeof ChampionshipType)[keyof typeof ChampionshipType];

export const ChampionshipRankingType = {Solo: 'solo', Team: 'team'} as const;
export type ChampionshipRankingType =
  (typeof ChampionshipRankingType)[keyof typeof ChampionshipRankingType];

export const ChampionshipRegistrationMode = {EasyJoin: 'EASY_JOIN', Classic: 'CLASSIC'} as const;
export type ChampionshipRegistrationMode =
  (typeof ChampionshipRegistrationMode)[keyof typeof ChampionshipRegistrationMode];

export const RoundStatus = {
  Waiting: 'waiting',
  InProgress: 'inProgress',
  Created: 'created',
  Failed: 'failed',
  Finished: 'finished',
} as const;
export type RoundStatus = (typeof RoundStatus)[keyof typeof RoundStatus];

export const ScheduleType = {Scheduled: 'scheduled', Postponed: 'postponed'} as const;
export type ScheduleType = (typeof ScheduleType)[keyof typeof ScheduleType];

export interface WithChampionshipId {
  championshipId: string;
}

/** The championships service's response to a list request. */
export interface ItemsResponse<E> {
  items?: E[] | null;
}

/** The start of each round, by round number. A round without a date starts as soon as possible. */
export type Schedule = Record<string, {date?: number | string} | null>;

export interface ChampionshipGroup {
  /** A value of `BracketType`. Missing if the format has no brackets. */
  type?: string;
  currentRoundNumber?: number;
  totalRounds?: number;
  schedule?: Schedule | null;
}

export interface MatchConfiguration {
  overview?: (MatchOverview & {elo_mode?: string; expire_seconds?: number}) | null;
  /** The match settings, by name. */
  tree?: SettingsTree | null;
}

export interface Prize {
  start_rank?: number;
  end_rank?: number;
  zelvan_points?: number;
  name?: string;
  url?: string;
  shop_item?: {name?: string} | null;
}

export interface JoinChecks {
  checkGame?: boolean;
  checkRegion?: boolean;
  checkGeoLocation?: boolean;
  game?: string;
  region?: string;
  minSkillLevel?: number;
  maxSkillLevel?: number;
  minAge?: number;
  sensitive?: boolean;
  memberships?: string[] | null;
  /**
   * The upper-case codes of the allowed countries. Without any codes, all countries are allowed.
   */
  whitelistGeoCountries?: string[] | null;
}

export interface Participants {
  total?: number;
  withReservedSlot?: number;
}

/** A tournament for one game. All times are in epoch milliseconds. */
export interface Championship {
  id: string;
  name?: string;
  description?: string;
  game?: string;
  region?: string;
  type?: ChampionshipType;
  rankingType?: ChampionshipRankingType;
  registrationMode?: ChampionshipRegistrationMode;
  status?: ChampionshipStatus;
  tags?: string[] | null;
  organizerId?: string;
  organizer?: {name?: string} | null;
  coverImage?: string;
  rulesId?: string;
  /** Whether players must meet the age and country requirements even to view the championship. */
  sensitive?: boolean;
  /** Whether players need the anti-cheat client. */
  acRequired?: boolean;
  calculateElo?: boolean;
  chatEnabled?: boolean;
  roles?: Record<string, unknown> | null;
  subscriptionStart?: number;
  subscriptionEnd?: number;
  checkinStart?: number;
  /** The end of the check-in. */
  checkinClear?: number;
  championshipStart?: number;
  checkinEnabled?: boolean;
  slots?: number | null;
  currentSubscriptions?: number | null;
  participants?: Participants | null;
  totalGroups?: number;
  totalRounds?: number;
  /** The groups by number, starting at 1. */
  groups?: Record<string, ChampionshipGroup> | null;
  schedule?: Schedule | null;
  matchConfiguration?: MatchConfiguration | null;
  substitutionConfiguration?: {maxSubstitutes?: number; [setting: string]: unknown} | null;
  coachesConfiguration?: {enabled?: boolean} | null;
  prizeConfiguration?: {prizes?: Prize[] | null; zelvanPoints?: number; cash?: unknown} | null;
  queueConfiguration?: {
    allowedQueueJoin?: boolean;
    soloJoinOnly?: boolean;
    queueJoinStart?: number;
    queueJoinEnd?: number;
  } | null;
  joinChecks?: JoinChecks | null;
  screening?: {id?: string; enabled?: boolean} | null;
}
