/** A user who is connected to the platform. */
export interface UserPresence {
  id: string;
}

export interface GamePresence {
  game: string;
  /** The number of users who are playing this game. */
  count: number;
}

/** Each map contains only the latest response. */
export interface Presences {
  presence?: Record<string, UserPresence>;
  count?: Record<string, GamePresence>;
}
