export interface FeaturedTournament {
  id: string;
  name?: string;
  /** An ISO text. */
  starts_at?: string;
  featuring_image?: string;
  slots?: number;
  number_of_members?: number;
}
