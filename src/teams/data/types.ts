export const EntityType = {Team: 'team'} as const;

export const TeamType = {Solo: 'solo', Mix: 'mix', Premade: 'premade'} as const;
export type TeamType = (typeof TeamType)[keyof typeof TeamType];

export const TeamRole = {Officer: 'officer', Leader: 'leader', User: 'user'} as const;
export type TeamRole = (typeof TeamRole)[keyof typeof TeamRole];

/** A temporary team is made for one tournament, and can be kept afterwards. */
export const TeamStatus = {Permanent: 'PERMANENT', Temporary: 'TEMPORARY'} as const;
export type TeamStatus = (typeof TeamStatus)[keyof typeof TeamStatus];

export interface TeamMemberEntry {
  /** The user's id. */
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
  /** The team's tag. */
  nickname?: string;
  avatar?: string;
  cover?: string;
  game?: string;
  leader?: string;
  officers?: string[] | null;
  /** The leader and the officers are members too. */
  members?: TeamMemberEntry[] | null;
  members_ids?: string[] | null;
  /** Who is invited and hasn't answered. */
  pending_members?: TeamMemberEntry[] | null;
  pending_members_ids?: string[] | null;
  status?: TeamStatus;
  team_type?: TeamType;
}
