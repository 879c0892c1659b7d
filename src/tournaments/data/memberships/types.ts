/*
 * Describes a user's membership of a championship in two shapes: a nested one that carries a
 * summary of the championship, and a normalized one that holds only the championship's ID. The
 * membership slice stores the nested shape under a key built from the championship ID and the user
 * ID. It then changes `teamId` and the participant count in place as events arrive.
 */
import type {Championship} from '../championship/types';

export const ChampionshipMembershipStatus = {
  inProgress: 'inProgress',
  finished: 'finished',
  cancelled: 'cancelled',
} as const;
export type ChampionshipMembershipStatus =
  (typeof ChampionshipMembershipStatus)[keyof typeof ChampionshipMembershipStatus];

export const ChampionshipPermission = {
  EditMatch: 'edit_match',
  ViewCompetitionsSupportTickets: 'view_competitions_support_tickets',
  EditCompetitionsSupportTickets: 'edit_competitions_support_tickets',
  CreateCompetitionsSupportTickets: 'create_competitions_support_tickets',
  ChatInMatchroom: 'chat_in_matchroom',
} as const;
export type ChampionshipPermission =
  (typeof ChampionshipPermission)[keyof typeof ChampionshipPermission];

/**
 * Each stored membership has its own copy of this summary. When the participant count changes,
 * `currentSubscriptions` is therefore updated in every stored membership of that championship.
 */
export interface ChampionshipSummary
  extends Pick<
    Championship,
    | 'id'
    | 'name'
    | 'game'
    | 'type'
    | 'status'
    | 'tags'
    | 'slots'
    | 'championshipStart'
    | 'currentSubscriptions'
  > {
  gameModeName?: string;
}

/** A user's role, permissions and team in one championship. */
export interface ChampionshipMembership {
  id: string;
  user: {id: string};
  championship: ChampionshipSummary;
  /**
   * The cleanup after a user's list compares this with the requested status. A membership without
   * it never matches, so its team is kept.
   */
  championshipStatus?: ChampionshipMembershipStatus;
  permissions?: ChampionshipPermission[] | null;
  roles?: string[] | null;
  /**
   * Missing if the member doesn't play, for example because they only organize the championship.
   */
  teamId?: string;
}

export interface MembershipFilters {
  championshipStatus?: ChampionshipMembershipStatus;
  status?: string;
  games?: string | string[];
  limit?: number;
  offset?: number;
}

/** Memberships and championships in separate maps. A membership contains its championship's ID. */
export interface NormalizedMemberships {
  entities: {
    championshipMemberships?: Record<
      string,
      Omit<ChampionshipMembership, 'championship'> & {championship: string}
    >;
    championships?: Record<string, ChampionshipSummary>;
  };
  result: {items: string[]};
}
