/**
 * Describes a featured tournament, of which only the ID is certain to be present, and lists the
 * featured and prize types.
 */
export interface FeaturedTournament {
  id: string;
  name?: string;
  /** An ISO 8601 date. */
  starts_at?: string;
  featuring_image?: string;
  slots?: number | null;
  number_of_members?: number | null;
}

export const FeaturedTypes = {
  Hub: 'hub',
  Matchmaking: 'matchmaking',
  Championship: 'championship',
  Tournament: 'tournament',
} as const;
export const PrizeType = {Custom: 'custom', Points: 'points'} as const;
