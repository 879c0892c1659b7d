/*
 * Visits the search screen before typing, and result lists for users and teams. The query without
 * matches names no text to wait for.
 */
import type {Visits} from '../visit';

export const visits: Visits = {
  GlobalSearch: {shows: 'Start typing to search on ZELVAN'},
  SeeAllSearchResults: [
    {params: () => ({type: 'user', query: 'mir'}), shows: 'Mirelle'},
    {params: () => ({type: 'team', query: 'five'}), shows: 'Five Alive'},
    {params: () => ({type: 'team', query: 'no such team'})},
  ],
};
