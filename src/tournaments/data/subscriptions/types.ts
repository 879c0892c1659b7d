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

/** Who takes part in which role, by user id. */
export interface LineUp {
  /** The captain. */
  leader?: string;
  roster?: string[] | null;
  substitutes?: string[] | null;
  coaches?: string[] | null;
}

/** The entry of a player, a party or a team in a championship. */
export interface Subscription extends LineUp {
  id: string;
  championship?: {id: string} | null;
  team?: SubscriptionTeam | null;
  status?: SubscriptionStatus;
  registration?: {id: string} | null;
  screeningsCompleted?: string[] | null;
}

/** What the screens can't do without. */
export const SUBSCRIPTION_FIELDS = ['team', 'leader', 'roster', 'status'] as const;

export interface ChampionshipTeamArgs extends WithChampionshipId {
  teamId: string;
}

export interface ChampionshipUserArgs extends WithChampionshipId {
  userId: string;
}

/** What a team joins with, and what it changes later. */
export interface TeamLineUp extends LineUp {
  teamId?: string;
}

/** The removal of a subscription may carry it one level down. */
export interface ParticipationMessage {
  entity?: (Partial<Subscription> & {subscription?: Subscription | null}) | null;
}
