export const EntityType = {Team: 'team'} as const;

export const TeamType = {Solo: 'solo', Mix: 'mix', Premade: 'premade'} as const;
export type TeamType = (typeof TeamType)[keyof typeof TeamType];

export const TeamRole = {Officer: 'officer', Leader: 'leader', User: 'user'} as const;
export type TeamRole = (typeof TeamRole)[keyof typeof TeamRole];

/** A temporary team is created for one tournament, and can be made permanent afterwards. */
export const TeamStatus = {Permanent: 'PERMANENT', Temporary: 'TEMPORARY'} as const;
export type TeamStatus = (typeof TeamStatus)[keyof typeof TeamStatus];

export interface TeamMemberEntry {
  /** The user's ID. */
  guid: string;
  nickname: string;
  avatar?: string;
}

export interface TeamSocials {
  facebook?: string;
  twitter?: string;
  youtube?: string;
  website?: string;
}

export interface TeamRecord extends TeamSocials {
  guid: string;
  name: string;
  /** The team's tag, which is a short form of its name. */
  nickname?: string;
  avatar?: string;
  cover?: string;
  game?: string;
  leader?: string;
  officers?: string[] | null;
  /** Includes the leader and the officers. */
  members?: TeamMemberEntry[] | null;
  members_ids?: string[] | null;
  /** Players who were invited and haven't replied yet. */
  pending_members?: TeamMemberEntry[] | null;
  pending_members_ids?: string[] | null;
  status?: TeamStatus;
  team_type?: TeamType;
}
