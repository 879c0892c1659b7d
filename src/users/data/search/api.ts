/*
 * Builds the calls to the search service, which has two versions with separate endpoints. Both
 * convert response keys by default, and single calls can override this with `KEEP_RESPONSE_KEYS`.
 */
import zelvanApi from '#/core/rest/zelvanApi';
import type {PageArgs} from './types';

const v1 = zelvanApi.createEndpoint('/search/v1', {convertResponseKeys: true});
const v2 = zelvanApi.createEndpoint('/search/v2', {convertResponseKeys: true});

const KEEP_RESPONSE_KEYS = {convertResponseKeys: false};

const DEFAULT_TOURNAMENT_FILTER = {
  sort: '-created',
  status: 'upcoming',
  join: 'public',
  joinableOnly: false,
  'organizer.partner': true,
};

export interface GlobalSearchQuery {
  query?: string;
  /** The maximum number of results per category. */
  limit?: number;
}

const createGlobalSearchParams = ({query, limit = 3}: GlobalSearchQuery) => ({limit, query});
const createPaginationParams = ({limit, offset}: PageArgs) => ({
  'pagination.limit': limit,
  'pagination.offset': offset,
});

/**
 * The options of the call override those of the endpoint, so keys such as `total_count` stay as
 * the server sent them. `getSearchLegacy` sends the same query but has the keys converted.
 */
export const getSearch = (search: GlobalSearchQuery) =>
  v1.get('', {params: createGlobalSearchParams(search), ...KEEP_RESPONSE_KEYS});
export const getSearchLegacy = (search: GlobalSearchQuery) =>
  v1.get('', {params: createGlobalSearchParams(search)});
export const searchClans = (params: object) => v1.get('/clans', {params});
export const searchHubs = (params: object) => v1.get('/hubs', {params});
export const searchVideos = (params: object) => v1.get('/videos', {params});
/**
 * A given filter replaces the default filter as a whole. For example, a filter with only a game no
 * longer limits the status to upcoming tournaments.
 */
export const searchTournaments = (
  filter: object = DEFAULT_TOURNAMENT_FILTER,
  page: PageArgs = {limit: 20, offset: 0},
) =>
  v1.get('/tournaments', {
    params: {...createPaginationParams(page), ...filter},
    ...KEEP_RESPONSE_KEYS,
  });
/**
 * `query` comes last, so `params` can't replace it. In `searchOrganizers` it comes first, and a
 * `query` in `params` wins.
 */
export const searchPlayers = (query?: string, params: object = {}, page: PageArgs = {}) =>
  v2.get('/players', {params: {...createPaginationParams(page), ...params, query}});
export const searchOrganizers = (query = 'zelvan', params: object = {}, page: PageArgs = {}) =>
  v2.get('/organizers', {params: {query, ...createPaginationParams(page), ...params}});
export const searchTeams = (params: object) => v2.get('/teams', {params});
