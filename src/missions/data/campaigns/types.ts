/**
 * Describes the campaign data that the API exchanges and the arguments of its requests. Each fixed
 * set of strings is a constant object paired with a union type of the same name, so one import
 * serves as both value and type. Many fields are optional or nullable, so code that reads them
 * needs a fallback.
 */
export const CampaignStatus = {
  Upcoming: 'upcoming',
  Ongoing: 'ongoing',
  Active: 'active',
  Finished: 'finished',
  Completed: 'completed',
} as const;
/**
 * Derived from the object's values, so a status added above joins the union by itself. This relies
 * on `as const`, without which the type would widen to `string`.
 */
export type CampaignStatus = (typeof CampaignStatus)[keyof typeof CampaignStatus];

/**
 * The last `active` mission is the current one. An `upgrade` mission matters only while no mission
 * is `active` or `available`.
 */
export const MissionStatus = {
  Active: 'active',
  Complete: 'complete',
  Upgrade: 'upgrade',
  Available: 'available',
} as const;
export type MissionStatus = (typeof MissionStatus)[keyof typeof MissionStatus];

/**
 * Available, claimed and expired rewards count as earned. A failed reward is displayed as a
 * complete step but isn't counted. A new status also needs an entry in `STEP_BY_STATUS`, or its
 * step is an empty string.
 */
export const RewardStatus = {
  NotStarted: 'not_started',
  InProgress: 'in_progress',
  Claimed: 'claimed',
  Available: 'available',
  Expired: 'expired',
  Failed: 'failed',
} as const;
export type RewardStatus = (typeof RewardStatus)[keyof typeof RewardStatus];

export const RewardType = {
  None: 'none',
  ShopItem: 'shop_item',
  ZelvanPoints: 'zelvan_points',
  Code: 'code',
  CompetitionEntry: 'competition_entry',
  FulfillmentItem: 'fulfillment_item',
} as const;
export type RewardType = (typeof RewardType)[keyof typeof RewardType];

export const MissionType = {
  Matches: 'matches',
  Wins: 'wins',
  Kills: 'kills',
  Headshots: 'headshots',
} as const;
export type MissionType = (typeof MissionType)[keyof typeof MissionType];

/** The type of competition in which a mission's matches are played. */
export const EntityType = {
  Matchmaking: 'matchmaking',
  Championship: 'championship',
  Hub: 'hub',
} as const;
export type EntityType = (typeof EntityType)[keyof typeof EntityType];

export const ScheduleType = {
  Single: 'single',
  Monthly: 'monthly',
  Weekly: 'weekly',
  Daily: 'daily',
} as const;
export type ScheduleType = (typeof ScheduleType)[keyof typeof ScheduleType];

export const ValidEntityType = {Default: 'default', Custom: 'custom'} as const;
export type ValidEntityType = (typeof ValidEntityType)[keyof typeof ValidEntityType];

export interface PlayEntity {
  id: string;
  name?: string;
}

export interface CampaignMission {
  id: string;
  name?: string;
  type: MissionType;
  /**
   * The progress display uses `target` as its maximum and `value` as the current amount, with 0
   * for a missing number.
   */
  target?: number | null;
  value?: number | null;
  status: MissionStatus;
  /**
   * A condition of type `minimum_party_size` marks a mission for parties, and its
   * `party_size.value` is the size.
   */
  conditions?: {type: string; party_size?: {value?: number} | null}[] | null;
  valid_entities?: {type: ValidEntityType; whitelist?: PlayEntity[] | null} | null;
}

export interface CampaignReward {
  id: string;
  type: RewardType;
  status: RewardStatus;
  /** The time until which the reward can be claimed. */
  expiration_date?: string;
  points?: {amount: number} | null;
  code?: {image_url?: string; partner?: {name?: string} | null} | null;
  item?: {name?: string; image?: string} | null;
  competition_entry?: {name?: string; image_url?: string} | null;
}

/**
 * A `count` other than 0 takes precedence over `total_points` when the reward amount is shown.
 */
export interface RewardMetadata {
  total_points?: number;
  count?: number;
  /**
   * While the campaign is active, true makes the button offer a claim before an upgrade or a
   * mission choice.
   */
  reward_to_claim?: boolean;
}

/**
 * A set of tasks (`missions`) in one game, and the rewards for them. The app's texts call the whole
 * campaign a "mission".
 */
export interface Campaign {
  id: string;
  name?: string;
  description?: string;
  /**
   * Only `active` produces reward steps and a button. `ongoing` doesn't.
   */
  status?: CampaignStatus;
  image?: {cover?: string} | null;
  schedule?: {start_date?: string; end_date?: string} | null;
  organizer?: {id: string; name?: string} | null;
  requirements?: {game?: string} | null;
  /**
   * Null or absent missions are treated as an empty list when metadata is derived.
   */
  missions?: CampaignMission[] | null;
  rewards?: CampaignReward[] | null;
  reward_metadata?: RewardMetadata | null;
}

/**
 * The type parameter lets one query type serve both requests that take a single status and the one
 * that takes several.
 */
export interface CampaignQuery<Status = CampaignStatus> {
  status?: Status | null;
  game?: string;
  limit?: number;
  offset?: number;
}
export type CampaignStatusQuery = CampaignQuery<CampaignStatus | CampaignStatus[]>;

/**
 * The `campaign` slice reads `campaignId` from a request's arguments to track changes after a
 * claim or a mission selection, so the arguments of both include it.
 */
export type WithCampaignId = {campaignId: string};
export type MissionRef = WithCampaignId & {missionId: string};
export type RewardRef = WithCampaignId & {rewardId: string};
