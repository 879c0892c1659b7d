import type {Call, Router} from '../http';
import {recommendFollowships, recommendFriends} from '../world/recommendations';
import {type Found, findHubs, findOrganizers, findPlayers, findTeams} from '../world/search';
import {featuredTournaments, findTournaments} from '../world/tournamentSearch';
import type {World} from '../world/world';
import {pageOf} from './paging';
import {signedIn} from './signedIn';

const FAMILIES = {
  players: findPlayers,
  teams: findTeams,
  organizers: findOrganizers,
  hubs: findHubs,
  tournaments: findTournaments,
};

/** Some searches name their paging "pagination.limit", others "limit". */
function resultsOf(found: Found, {query}: Call) {
  const number = (name: string) => Number(query.get(`pagination.${name}`) ?? query.get(name));
  return found.page(number('offset'), number('limit') || 20);
}

export function addSearchServices(router: Router, world: World): void {
  const answer = signedIn(world);
  const textOf = ({query}: Call) => query.get('query') ?? '';
  const page = (found: Found, call: Call) => ({
    results: resultsOf(found, call),
    total_count: found.count,
  });

  router.get(
    '/search/v1',
    answer(call =>
      Object.fromEntries(
        Object.entries(FAMILIES).map(([family, find]) => [
          family,
          page(find(world, textOf(call)), call),
        ]),
      ),
    ),
  );
  router.get(
    '/search/v1/tournaments',
    answer(call => {
      const found = findTournaments(world, textOf(call), call.query);
      return {results: resultsOf(found, call), totalCount: found.count};
    }),
  );
  for (const family of ['players', 'teams', 'organizers'] as const) {
    router.get(
      `/search/v2/${family}`,
      answer(call => page(FAMILIES[family](world, textOf(call)), call)),
    );
  }

  const recommend = (kind: string, list: (call: Call) => object[]) =>
    router.get(
      `/recommender/v1/recommendations/${kind}`,
      answer(call => ({results: pageOf(list(call), call)})),
    );
  recommend('featured', ({query}) => featuredTournaments(world, query));
  recommend('users', call => recommendFriends(world, world.caller(call)));
  recommend('followships', call => recommendFollowships(world, world.caller(call)));
}
