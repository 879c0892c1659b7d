/*
 * Serves search and recommendations for signed-in players. A search function from
 * `../world/search` or `../world/tournamentSearch` turns the text into a `SearchResult`, from
 * which `getResults` takes one page while `count` still covers all hits. Recommendations are plain
 * lists instead, which `getPage` cuts.
 */
import type {ApiRequest, Router} from '../http';
import {recommendFollowships, recommendFriends} from '../world/recommendations';
import {findHubs, findOrganizers, findPlayers, findTeams, type SearchResult} from '../world/search';
import {findTournaments, getFeaturedTournaments} from '../world/tournamentSearch';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';
import {getPage} from './getPage';

const SEARCH_FUNCTIONS = {
  players: findPlayers,
  teams: findTeams,
  organizers: findOrganizers,
  hubs: findHubs,
  tournaments: findTournaments,
};

/** Returns the requested page. Some searches expect "pagination.limit", others just "limit". */
function getResults(searchResult: SearchResult, {query}: ApiRequest) {
  // The prefixed name wins if both are present. `Number(null)` is 0, so a missing offset starts at
  // the first result, and a missing limit, or one of 0, becomes 20.
  const getNumberParam = (name: string) =>
    Number(query.get(`pagination.${name}`) ?? query.get(name));
  return searchResult.getPage(getNumberParam('offset'), getNumberParam('limit') || 20);
}

export function addSearchServices(router: Router, world: World): void {
  const requireAuth = createRequireAuth(world);
  const getSearchText = ({query}: ApiRequest) => query.get('query') ?? '';
  const createResultPage = (searchResult: SearchResult, request: ApiRequest) => ({
    results: getResults(searchResult, request),
    total_count: searchResult.count,
  });

  // One request searches all categories, and the same offset and limit apply to each of them. The
  // response has one page per category, under the keys of `SEARCH_FUNCTIONS`.
  router.get(
    '/search/v1',
    requireAuth(request =>
      Object.fromEntries(
        Object.entries(SEARCH_FUNCTIONS).map(([category, find]) => [
          category,
          createResultPage(find(world, getSearchText(request)), request),
        ]),
      ),
    ),
  );
  router.get(
    '/search/v1/tournaments',
    requireAuth(request => {
      // This route differs from the others: it also hands the query parameters to the search, and
      // it names the count `totalCount` instead of `total_count`.
      const searchResult = findTournaments(world, getSearchText(request), request.query);
      return {results: getResults(searchResult, request), totalCount: searchResult.count};
    }),
  );
  for (const category of ['players', 'teams', 'organizers'] as const) {
    router.get(
      `/search/v2/${category}`,
      requireAuth(request =>
        createResultPage(SEARCH_FUNCTIONS[category](world, getSearchText(request)), request),
      ),
    );
  }

  const addRecommendationRoute = (
    kind: string,
    getRecommendations: (request: ApiRequest) => object[],
  ) =>
    router.get(
      `/recommender/v1/recommendations/${kind}`,
      requireAuth(request => ({results: getPage(getRecommendations(request), request)})),
    );
  addRecommendationRoute('featured', ({query}) => getFeaturedTournaments(world, query));
  // `requireAuth` passes on just the request here, so the caller is read from it again.
  addRecommendationRoute('users', request => recommendFriends(world, world.authenticate(request)));
  addRecommendationRoute('followships', request =>
    recommendFollowships(world, world.authenticate(request)),
  );
}
