/** That a user is connected to the platform. */
export interface UserPresence {
  id: string;
}

export interface GamePresence {
  game: string;
  /** How many are playing it. */
  count: number;
}

/** Each map holds the latest answer alone. */
export interface Presences {
  presence?: Record<string, UserPresence>;
  count?: Record<string, GamePresence>;
}
