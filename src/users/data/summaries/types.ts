export interface OrganizerBadge {
  organizer_id: string;
  /** Can be an empty string. */
  badge_url?: string;
  created_at: string;
}

/** For users whom the server doesn't know, only the ID is stored. */
interface Summary {
  id: string;
  nickname?: string;
  avatar?: string;
  country?: string;
  memberships?: string[] | null;
  organizer_badges?: OrganizerBadge[] | null;
}

/** A user's short public record, for lists of people. */
export interface UserSummary extends Summary {
  verified?: boolean;
  /** IDs of the games that the user plays. */
  games?: string[] | null;
}

export interface UserSummaryV2 extends Summary {
  verification_level?: number;
  games?: {game: string; skill_level?: number}[] | null;
}

export type BadgeType = 'premium' | 'game';
