/*
 * Sends tournament searches to the shared search API and evens out the responses. The filter is
 * flattened by `toSearchParams`, `fetchPage` sends it along with the paging args, and
 * `searchTournaments` adds a uniform `totalCount` before the page reaches the store.
 */
import {extractPayload} from '#/core/rest/extract';
import * as api from '#/users/data/search/api';
import {createSearchRequest} from '#/users/data/search/searchDomain';
import type {SearchPage} from '#/users/data/search/types';
import type {TournamentsFilter} from '../filters/types';
import type {FoundTournament, TournamentSearch} from './types';

/**
 * An empty list joins to an empty string, which becomes undefined, so it is omitted like a list
 * that isn't set.
 */
const joinValues = (list?: readonly string[]) => list?.join(',') || undefined;

/** Converts the filter to the flat parameters of the search service, and omits unset filters. */
export function toSearchParams(filter: TournamentsFilter) {
  // Fields in `rest` pass through unchanged, so false and 0 are kept there. A prize amount of 500
  // without `lessOrGreater` becomes "[gt]500", while an amount of 0 is omitted. A descending sort
  // by "starting" becomes "-starting".
  const {query, game, region, status, format, gameMode, organizer, prize, sort, ...rest} = filter;
  return {
    query: query || undefined,
    game: joinValues(game),
    region: joinValues(region),
    status: joinValues(status),
    format: joinValues(format),
    gameMode: joinValues(gameMode),
    'organizer.id': organizer?.id || undefined,
    'organizer.partner': organizer?.partner || undefined,
    'organizer.type': organizer?.type || undefined,
    'prize.type': joinValues(prize?.type),
    'prize.amount': prize?.amount ? `[${prize.lessOrGreater ?? 'gt'}]${prize.amount}` : undefined,
    sort: sort?.type ? `${sort.sortDescending ? '-' : ''}${sort.type}` : undefined,
    ...rest,
  };
}

type Page = SearchPage<FoundTournament>;

/**
 * Separates the filter from the paging args, because the API takes them as two arguments. A search
 * without `params` is sent with an empty filter.
 */
const fetchPage = extractPayload<TournamentSearch, (Page & {total_count?: number}) | undefined>(
  ({params = {}, ...page}) => api.searchTournaments(toSearchParams(params), page),
);

export const searchTournaments = createSearchRequest(
  'tournamentSearches',
  'searchTournaments',
  async (search: TournamentSearch): Promise<Page | undefined> => {
    // The page can be undefined, in which case it is returned as it is, without a total count.
    const page = await fetchPage(search);
    // The server uses one of these two names for the total count.
    return page && {...page, totalCount: page.totalCount ?? page.total_count};
  },
);
