export interface OrganizerBadge {
  organizer_id: string;
  /** May be empty. */
  badge_url?: string;
  created_at: string;
}

/** Of a user whom the service doesn't know, only the id is held. */
interface Summary {
  id: string;
  nickname?: string;
  avatar?: string;
  country?: string;
  memberships?: string[] | null;
  organizer_badges?: OrganizerBadge[] | null;
}

/** The short public record of a user, for lists of people. */
export interface UserSummary extends Summary {
  verified?: boolean;
  /** Ids of the games that the user plays. */
  games?: string[] | null;
}

export interface UserSummaryV2 extends Summary {
  verification_level?: number;
  games?: {game: string; skill_level?: number}[] | null;
}

export type BadgeType = 'premium' | 'game';
