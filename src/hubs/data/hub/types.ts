export interface HubRole {
  guid: string;
  name: string;
}

export const HubJoinPermission = {InvitedOnly: 'INVITED_ONLY', Public: 'PUBLIC'} as const;
export type HubJoinPermission = (typeof HubJoinPermission)[keyof typeof HubJoinPermission];

/** A community with queues, leaderboards and rules of its own. */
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
  /** Only players of the region may join. */
  checkRegion?: boolean;
  minSkillLevel?: number;
  maxSkillLevel?: number;
  /** Empty or absent: every country. */
  whitelistGeoCountries?: string[] | null;
  /** The country is the one that the player is in, not the one of their profile. */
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
