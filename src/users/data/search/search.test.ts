/*
 * Runs searches and recommendations through the app's real requests and store against the sandbox
 * world. All tests share one signed-in app, so the state of earlier tests remains. Checks that
 * read the first entity or request of a domain therefore rely on no earlier test having used that
 * domain.
 */
import type {RootState} from '#/app/rootReducer';
import {GAMES, TOURNAMENTS} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../../tests/testApp';

let testApp: TestApp;
/**
 * These imports are only types and load nothing at runtime.
 */
let app: typeof import('./requests') &
  typeof import('../recommendations/requests') &
  typeof import('#/teams/data/search') &
  typeof import('#/tournaments/data/search/requests') &
  typeof import('#/tournaments/data/featured/requests');

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  // The modules are loaded here because static imports would run before `startTestApp`.
  app = {
    ...require('./requests'),
    ...require('../recommendations/requests'),
    ...require('#/teams/data/search'),
    ...require('#/tournaments/data/search/requests'),
    ...require('#/tournaments/data/featured/requests'),
  };
  await testApp.waitForState(state => state.session);
});

/**
 * Reads the store on each call, because a state object obtained before a dispatch wouldn't show
 * its result.
 */
const state = (): RootState => testApp.store.getState();

async function searchAll(query: string) {
  await testApp.store.dispatch(app.getGlobalSearchResults({query}));
  const {entities, requests} = state().globalSearchResults;
  // The request record holds the key of its response. Its own key contains the query, as in
  // 'getGlobalSearchResults/query|night'. Without a record, the result is undefined.
  return entities[String(requests[`getGlobalSearchResults/query|${query}`]?.result)];
}

test('finds up to three results per category for any query', async () => {
  const night = await searchAll('night');
  expect(night?.tournaments?.results?.[0]).toMatchObject({id: TOURNAMENTS.nightOpen.id});
  expect(night?.hubs?.results?.[0]?.name).toBe('Night Owls');
  // More than three players match, as the next test shows, so this checks the default limit.
  expect((await searchAll('fox'))?.players).toMatchObject({results: {length: 3}});
  expect((await searchAll('яросл'))?.players?.total_count).toBe(1);
  // The first two are names that plain JavaScript objects inherit, and the third contains
  // characters with a special meaning in URLs. All must be treated as ordinary text that matches
  // nothing.
  for (const query of ['constructor', '__proto__', 'a&limit=1 %']) {
    expect((await searchAll(query))?.players).toEqual({results: [], total_count: 0});
  }
});

test('stores each page of results separately, with the total count', async () => {
  for (const offset of [0, 20])
    await testApp.store.dispatch(app.searchPlayers({query: 'fox', limit: 20, offset}));
  const pages = Object.values(state().playerSearches.entities);
  // Two pages of 20 give 40 different IDs only if the pages don't overlap and the second doesn't
  // replace the first.
  expect(new Set(pages.flatMap(({results}) => results?.map(({id}) => id))).size).toBe(40);
  await testApp.store.dispatch(app.getTeamSearches({query: 'five', limit: 20, offset: 0}));
  expect(Object.values(state().teamSearches.requests)[0]?.pagination?.totalCount).toBe(1);
});

test('finds the joinable tournaments of a game, the soonest first', async () => {
  const game = GAMES.siege.id;
  await testApp.store.dispatch(
    app.searchTournaments({
      params: {
        game: [game],
        status: ['upcoming'],
        sort: {type: 'starting'},
        joinableOnly: true,
        organizer: {partner: true},
        gameMode: [],
        region: ['EU'],
        skill: 1,
      },
      limit: 10,
      offset: 0,
    }),
  );
  const results = Object.values(state().tournamentSearches.entities)[0]?.results ?? [];
  expect(results[0]?.id).toBe(TOURNAMENTS.winterCup.id);
  expect(results.map(({name}) => name)).not.toContain('Full House');

  await testApp.store.dispatch(app.getFeaturedRecommendations({game, type: ['championship']}));
  // Both services must report the same number of players for the tournament, although they name
  // the field differently.
  expect(
    state().featuredRecommendations.entities[TOURNAMENTS.winterCup.id]?.number_of_members,
  ).toBe(results[0]?.number_of_players_joined);
});

test("doesn't recommend players who are already friends", async () => {
  await testApp.store.dispatch(app.getRecommendedFriends({limit: 3, offset: 0}));
  const ids = Object.keys(state().recommendedFriends.entities);
  const {friends} = testApp.sandbox.world.demoPlayer;
  // The limit is 3, so a friend among the recommendations would leave only two IDs.
  expect(ids.filter(id => !friends.includes(id))).toHaveLength(3);
});
