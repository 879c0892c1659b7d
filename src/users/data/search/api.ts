import zelvanApi from '#/core/rest/zelvanApi';
import type {PageArgs} from './types';

const v1 = zelvanApi.createEndpoint('/search/v1', {convertResponseKeys: true});
const v2 = zelvanApi.createEndpoint('/search/v2', {convertResponseKeys: true});

const AS_SENT = {convertResponseKeys: false};

const DEFAULT_TOURNAMENT_FILTER = {
  sort: '-created',
  status: 'upcoming',
  join: 'public',
  joinableOnly: false,
  'organizer.partner': true,
};

export interface GlobalSearch {
  query?: string;
  /** For each family. */
  limit?: number;
}

const globalParams = ({query, limit = 3}: GlobalSearch) => ({limit, query});
const paging = ({limit, offset}: PageArgs) => ({
  'pagination.limit': limit,
  'pagination.offset': offset,
});

export const getSearch = (search: GlobalSearch) =>
  v1.get('', {params: globalParams(search), ...AS_SENT});
export const getSearchLegacy = (search: GlobalSearch) => v1.get('', {params: globalParams(search)});
export const searchClans = (params: object) => v1.get('/clans', {params});
export const searchHubs = (params: object) => v1.get('/hubs', {params});
export const searchVideos = (params: object) => v1.get('/videos', {params});
export const searchTournaments = (
  filter: object = DEFAULT_TOURNAMENT_FILTER,
  page: PageArgs = {limit: 20, offset: 0},
) => v1.get('/tournaments', {params: {...paging(page), ...filter}, ...AS_SENT});
export const searchPlayers = (query?: string, params: object = {}, page: PageArgs = {}) =>
  v2.get('/players', {params: {...paging(page), ...params, query}});
export const searchOrganizers = (query = 'zelvan', params: object = {}, page: PageArgs = {}) =>
  v2.get('/organizers', {params: {query, ...paging(page), ...params}});
export const searchTeams = (params: object) => v2.get('/teams', {params});
