import type {TournamentStatus} from './constants';

export type TournamentsFilter = {
  query?: string;
  game?: string[];
  status?: TournamentStatus[];
  sort?: {type?: string; sortDescending?: boolean};
  joinableOnly?: boolean;
  organizer?: {partner?: boolean; id?: string; type?: string};
  format?: string[];
  prize?: {type?: string[]; amount?: number; lessOrGreater?: string};
  /** The names of game modes in the user's language. */
  gameMode?: string[];
  region?: string[];
  join?: 'public' | 'invite';
  skill?: number;
  [key: string]: unknown;
};

/** Which of the user's tournaments for a game are listed. */
export type GameTournamentsFilter = 'upcoming' | 'past';

export type TournamentMatchesFilter = {
  state?: 'upcoming' | 'ongoing' | 'past';
  group?: number;
  round?: number;
  showMyMatches?: boolean;
};
