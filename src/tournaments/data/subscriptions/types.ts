import type {WithChampionshipId} from '../championship/types';

export const SubscriptionStatus = {
  PreRegistered: 'preRegistered',
  Registered: 'registered',
  PreJoined: 'preJoined',
  Joined: 'joined',
  CheckedIn: 'checkedIn',
  Playing: 'playing',
  QualifiedPending: 'qualifiedPending',
  Qualified: 'qualified',
  DisqualifiedPending: 'disqualifiedPending',
  Disqualified: 'disqualified',
  Cancelled: 'cancelled',
  Finished: 'finished',
  Eliminated: 'eliminated',
} as const;
export type SubscriptionStatus = (typeof SubscriptionStatus)[keyof typeof SubscriptionStatus];

export const SubscriptionTeamType = {Solo: 'user', Party: 'mix', Team: 'premade'} as const;
export type SubscriptionTeamType = (typeof SubscriptionTeamType)[keyof typeof SubscriptionTeamType];

export const SubscriptionTeamStatus = {Temporary: 'TEMPORARY', Stable: 'STABLE'} as const;
export type SubscriptionTeamStatus =
  (typeof SubscriptionTeamStatus)[keyof typeof SubscriptionTeamStatus];

export interface SubscriptionMember {
  id: string;
  nickname?: string;
  avatarUrl?: string;
  skillLevel?: number;
}

export interface SubscriptionTeam {
  id: string;
  type?: SubscriptionTeamType;
  status?: SubscriptionTeamStatus;
  name?: string;
  avatar?: string;
  members?: SubscriptionMember[] | null;
}

/** The user IDs of the participants, by role. */
export interface LineUp {
  /** The captain's user ID. */
  leader?: string;
  roster?: string[] | null;
  substitutes?: string[] | null;
  coaches?: string[] | null;
}

/**
 * The entry of a player, a party or a team in a championship. The server calls it a subscription,
 * but it has nothing to do with payments.
 */
export interface Subscription extends LineUp {
  id: string;
  championship?: {id: string} | null;
  team?: SubscriptionTeam | null;
  status?: SubscriptionStatus;
  registration?: {id: string} | null;
  screeningsCompleted?: string[] | null;
}

/** The fields that the screens need. If an event lacks one of them, the entry is refetched. */
export const SUBSCRIPTION_FIELDS = ['team', 'leader', 'roster', 'status'] as const;

export interface ChampionshipTeamArgs extends WithChampionshipId {
  teamId: string;
}

export interface ChampionshipUserArgs extends WithChampionshipId {
  userId: string;
}

/** The request body for joining with a team and for changing the team's players later. */
export interface TeamLineUp extends LineUp {
  teamId?: string;
}

/**
 * An event about a tournament entry. If the user left the championship, the entry can be nested in
 * the field `subscription`.
 */
export interface ParticipationMessage {
  entity?: (Partial<Subscription> & {subscription?: Subscription | null}) | null;
}
