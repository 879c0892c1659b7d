export interface HubRole {
  guid: string;
  name: string;
}

export const HubJoinPermission = {InvitedOnly: 'INVITED_ONLY', Public: 'PUBLIC'} as const;
export type HubJoinPermission = (typeof HubJoinPermission)[keyof typeof HubJoinPermission];

/** A community with its own queues, leaderboards and rules. */
export interface Hub {
  guid: string;
  name?: string;
  description?: string;
  avatar?: string;
  coverImage?: string;
  backgroundImage?: string;
  featuringImage?: string;
  game?: string;
  region?: string;
  /** Whether only players from the hub's `region` can join. */
  checkRegion?: boolean;
  minSkillLevel?: number;
  maxSkillLevel?: number;
  /** Only players from these countries can join. An empty or missing list allows all countries. */
  whitelistGeoCountries?: string[] | null;
  /**
   * Whether `whitelistGeoCountries` is compared with the country where the player is now, instead
   * of the country in the player's profile.
   */
  checkGeoLocation?: boolean;
  sensitive?: boolean;
  minAge?: number;
  organizerGuid?: string;
  organizerName?: string;
  roles?: HubRole[] | null;
  rulesGuid?: string;
  joinPermissions?: HubJoinPermission;
  applicationConfiguration?: {applicationsEnabled?: boolean} | null;
  currentPlayersJoined?: number;
}

export interface WithHubId {
  hubId: string;
}

export interface HubMemberRef extends WithHubId {
  userId: string;
}

export const HubApplicationStatus = {Pending: 'pending', Rejected: 'rejected'} as const;
export type HubApplicationStatus = (typeof HubApplicationStatus)[keyof typeof HubApplicationStatus];
