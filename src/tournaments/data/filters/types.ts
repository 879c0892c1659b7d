import type {TournamentStatus} from './constants';

/** What tournaments are searched by. */
export type TournamentsFilter = {
  query?: string;
  game?: string[];
  status?: TournamentStatus[];
  sort?: {type?: string; sortDescending?: boolean};
  joinableOnly?: boolean;
  organizer?: {partner?: boolean; id?: string; type?: string};
  format?: string[];
  prize?: {type?: string[]; amount?: number; lessOrGreater?: string};
  /** By their labels in the user's language. */
  gameMode?: string[];
  region?: string[];
  join?: 'public' | 'invite';
  skill?: number;
  [key: string]: unknown;
};

/** Which of the user's own tournaments of a game are listed. */
export type GameTournamentsFilter = 'upcoming' | 'past';

/** Which matches of a tournament are listed. */
export type TournamentMatchesFilter = {
  state?: 'upcoming' | 'ongoing' | 'past';
  group?: number;
  round?: number;
  showMyMatches?: boolean;
};
