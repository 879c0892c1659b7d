export interface RegionUpdate {
  game: string;
  update: {region: string};
}

/** The user's account in one game, as returned by the profile service. */
export interface GameProfileResponse {
  game: string;
  gameId?: string;
  gameName?: string;
  tags?: string[] | null;
  skillLevel?: number;
  elo?: number;
  region?: string;
  regionUpdatedByUserAt?: string;
}
