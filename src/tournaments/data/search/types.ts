import type {Paging, SearchResult} from '#/users/data/search/types';
import type {TournamentStatus} from '../filters/constants';

export interface TournamentFilter {
  query?: string;
  game?: string[];
  region?: string[];
  status?: TournamentStatus[];
  format?: string[];
  /** By their labels in the user's language. */
  gameMode?: string[];
  organizer?: {id?: string; partner?: boolean; type?: string};
  prize?: {type?: string[]; amount?: number; lessOrGreater?: string};
  sort?: {type?: string; sortDescending?: boolean};
  joinableOnly?: boolean;
  join?: 'public' | 'invite';
  skill?: number;
}

export interface TournamentSearch extends Paging {
  params?: TournamentFilter;
}

export interface FoundTournament extends SearchResult {
  id: string;
  game?: string;
  type?: string;
  status?: string;
  /** Epoch milliseconds. */
  startEpoch?: number;
  prizes?: {type?: string; amount?: number}[];
  game_mode_label?: string;
  /** How many may join. */
  number_of_players?: number;
  number_of_players_joined?: number;
}
