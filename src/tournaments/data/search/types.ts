/*
 * Describes the args of a tournament search and the tournaments it finds, on top of the paging and
 * result types shared with other searches.
 */
import type {PageArgs, SearchResult} from '#/users/data/search/types';
import type {TournamentsFilter} from '../filters/types';

export interface TournamentSearch extends PageArgs {
  params?: TournamentsFilter;
}

export interface FoundTournament extends SearchResult {
  id: string;
  game?: string;
  type?: string;
  status?: string;
  /** In epoch milliseconds. */
  startEpoch?: number;
  prizes?: {type?: string; amount?: number}[] | null;
  game_mode_label?: string;
  /** The maximum number of players. */
  number_of_players?: number | null;
  /**
   * While this is undefined, joins and leaves don't change it.
   */
  number_of_players_joined?: number | null;
}
