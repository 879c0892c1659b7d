/*
 * Tests the stats requests, reducers and selectors together, against a sandbox server and a real
 * store. The setup starts the app, loads the modules and fetches the stats config of each game.
 * The tests share that store and the sandbox's request log, so data from earlier tests is still
 * there in later ones.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {ONE_MATCH_PLAYER} from '#sandbox/world/stats/pastMatches';
import {STEADY_PLAYER, sumBy} from '#sandbox/world/stats/scoreboard';
import {
  EDGE_CASE_PLAYERS,
  GAMES,
  getCrowdPlayer,
  getPlayerId,
  makeId,
  TOURNAMENTS,
} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../tests/testApp';

const ME = getPlayerId('demo');
const gameId = GAMES.siege.id;
const HOUR = 3_600_000;

let testApp: TestApp;
let app: ReturnType<typeof load>;

/** Loads these modules after the sandbox has started, because they read its address on import. */
const load = () => ({
  ...(require('./config/requests') as typeof import('./config/requests')),
  ...(require('./config/selectors') as typeof import('./config/selectors')),
  ...(require('./userStats/requests') as typeof import('./userStats/requests')),
  ...(require('./userStats/selectors') as typeof import('./userStats/selectors')),
  ...(require('./matchStats/requests') as typeof import('./matchStats/requests')),
  ...(require('./history/userRequests') as typeof import('./history/userRequests')),
  ...(require('./legacyRequests') as typeof import('./legacyRequests')),
});

/**
 * Waits for the promise if the dispatched thunk returns one. The cast is needed because `dispatch`
 * is typed for plain actions here.
 */
const run = async (thunk: unknown) => testApp.store.dispatch(thunk as UnknownAction);
const state = (): RootState => testApp.store.getState();

/**
 * Loads a page of the history and returns its matches in the order of the response handler. The
 * ids come from the request's own entry, because `entities` also holds matches from other lists.
 * Without a stored result, the list is empty.
 */
async function getHistory(userId: string, gameIds: string[], offset = 0, limit = 200) {
  const args = {userId, gameIds, offset, limit};
  await run(app.getMatchHistoryByGameIds(args, {force: true}));
  const {entities, requests} = state().userMatchHistory;
  const ids =
    requests[app.getMatchHistoryByGameIds.getRequestIdAndPagination(args).requestId]?.result;
  return ((ids ?? []) as string[]).flatMap(id => entities[id] ?? []);
}

/**
 * Loads a page and returns the records of all pages merged so far, not just the new ones. The wait
 * checks only the page number, so ask for a different page than the one stored last for this user
 * and game. Otherwise, it ends before the response is in.
 */
async function getStatsPage(userId: string, page: number, size: number) {
  await run(app.fetchMatchHistoryUserStatsRequest(userId, {gameId, page, size}));
  const getStoredStats = () => state().matchHistoryUserStats[userId]?.[gameId];
  await testApp.waitForState(() => getStoredStats()?.page === page);
  return {
    hasMore: getStoredStats()?.hasMore,
    records: Object.values(getStoredStats()?.history ?? {}),
  };
}

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  app = load();
  await testApp.waitForState(({session}) => session);
  // The tests below read labels, segments and images that come from this config, so it must be
  // loaded before them.
  for (const {id} of Object.values(GAMES)) await run(app.getGameStatsConfig({gameId: id}));
});

// The last value is a check on the number of matches. Without it, a case would also pass if both
// the stats and the history were wrongly empty.
test.each<[string, string, (count: number) => boolean]>([
  [ME, gameId, count => count > 30],
  [ME, GAMES.drift.id, count => count > 10],
  [ME, GAMES.pubgMobile.id, count => count > 15],
  [getCrowdPlayer(1234).id, gameId, count => count > 30],
  [ONE_MATCH_PLAYER, gameId, count => count === 1],
  [getPlayerId(EDGE_CASE_PLAYERS.empty), gameId, count => count === 0],
])(
  'the stats of %s in %s have the same number of matches as the history',
  async (userId, gameId, isRight) => {
    await run(app.getUserGameStats({userId, gameId}));
    const {length} = await getHistory(userId, [gameId]);
    expect(app.selectMatchCountNumber(state(), {id: userId, gameId})).toBe(length);
    expect(isRight(length)).toBe(true);
  },
);

// `hasMore` is true when a page is full. Page 0 has 30 records and page 1 has fewer, so the demo
// user needs between 30 and 59 matches for this test.
test('merges the pages of match stats, whose sums equal the lifetime and map stats', async () => {
  expect((await getStatsPage(ME, 0, 30)).hasMore).toBe(true);
  const {hasMore, records} = await getStatsPage(ME, 1, 30);
  expect(hasMore).toBe(false);
  // The records now cover both pages. Their sum must equal the lifetime value, which is stored as
  // a string, and further down also the sum over the maps.
  const kills = sumBy(records, record => Number(record.i6));
  const mine = {userId: ME, gameId};
  expect(app.selectGameStatsLifeTimeValues(state(), mine)?.m3).toBe(String(kills));

  const segmentId = app.selectMatchPrefsOverviewLabels(state(), mine)?.default_segment;
  const [mode] = app.selectGameModeForSegments(state(), {...mine, segmentId});
  const maps = app.selectDefaultSegmentsByMode(state(), {...mine, segmentId, mode}) ?? {};
  expect(sumBy(Object.values(maps), map => Number(map.m3))).toBe(kills);
  // The config may have images for maps that the user hasn't played, so the maps need only be a
  // subset.
  expect(Object.keys(app.selectMatchPrefsImages(state(), mine) ?? {})).toEqual(
    expect.arrayContaining(Object.keys(maps)),
  );
  // A mode alone isn't enough to find the maps. The segment id is required too.
  expect(app.selectDefaultSegmentsByMode(state(), {...mine, mode})).toBeUndefined();
  expect(app.selectUserGameStatsShortSummary(state(), mine)?.map(({label}) => label)).toEqual([
    'Matches',
    'Win Rate %',
    'Recent Results',
  ]);

  // A set of size 1 means that the value is the same in each record. It also proves that there are
  // records, because an empty page would give 0.
  const steady = await getStatsPage(STEADY_PLAYER, 0, 20);
  expect(new Set(steady.records.map(record => record.i6)).size).toBe(1);
});

test("lists a match that has just ended first, even if the phone's clock is behind", async () => {
  const {matches} = testApp.sandbox.world;
  const id = makeId(91, 2);
  const teams = [ME, getPlayerId('Jun')].map(leader => ({
    id: leader,
    name: leader,
    type: 'user' as const,
    leader,
    roster: [leader],
  }));
  // The user's team comes first and is therefore "faction1". With 7 to 13, the other team wins,
  // which is why "faction2" is expected as the winner below.
  matches.schedule({
    id,
    mode: GAMES.siege,
    teams,
    scores: [7, 13],
    fields: {entity: {id, type: 'hub'}},
  });
  // The match ends 20 hours in the future, as if the phone's clock were behind.
  matches.finish(id, Date.now() + 20 * HOUR);
  // The request asks for matches up to 24 hours ahead, so one that ends in 20 hours is included.
  // It must also be sorted before all the older ones.
  expect((await getHistory(ME, [], 0, 5))[0]).toMatchObject({matchId: id, winner: 'faction2'});
  // An empty filter still adds an empty part to the id, hence the two bars. The path is an array
  // so that Jest takes the id as a single key.
  expect(state().userMatchHistory.entities).toHaveProperty([`${ME}||${id}`]);

  await run(app.getMatchStats({matchId: id}));
  const [mine, theirs] = state().matchStats.entities[id]?.[0]?.teams ?? [];
  expect([mine?.c5, theirs?.c5]).toEqual(['7', '13']);
  // Each side has a single player, so what one player's `i6` counts must show up in the other's
  // `i8`.
  expect(mine?.players[0]?.i6).toBe(theirs?.players[0]?.i8);
});

test('requests the history with page numbers and a time range, or by competition', async () => {
  // Offset 30 with 20 matches per page is expected as page 1, counted from 0. The empty game
  // filter must not appear in the query.
  await getHistory(ME, [], 30, 20);
  // Earlier tests have also requested histories, so only the latest entry of the log counts.
  const {query} =
    testApp.sandbox.control.requests.filter(({path}) => path.includes('/history')).at(-1) ?? {};
  // The times are expected in whole minutes, with a UTC offset that has no colon.
  const minute = expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:00[+-]\d{4}$/);
  expect(Object.fromEntries(query ?? [])).toEqual({
    page: '1',
    size: '20',
    playerId: ME,
    from: minute,
    to: minute,
  });

  await run(
    app.getMatchHistoryByCompetition({
      userId: ME,
      id: TOURNAMENTS.autumnClash.id,
      type: 'championship',
    }),
  );
  // The request's id contains its name, which is enough to tell it from the requests by game.
  const requestEntry = Object.entries(state().userMatchHistory.requests).find(([id]) =>
    id.includes('Competition'),
  );
  expect(requestEntry?.[1].result?.length).toBeGreaterThan(0);
});

// `created_at` may be a number of milliseconds or an ISO string. Both must give the same order.
test.each([
  [1_700_000_000_000, 1_700_000_060_000],
  ['2024-01-01T10:00:00Z', '2024-01-01T10:01:00Z'],
])('sorts matches from %j and %j by time', (earlier, later) => {
  const {makeSelectMatchesGraphs} =
    require('./userStats/byMatchSelectors') as typeof import('./userStats/byMatchSelectors');
  // The older match comes first on purpose. The graph reverses a list that is sorted by newest, so
  // [b, a] becomes [1, 2]. If the comparison had no effect, [a, b] would be reversed to [2, 1].
  const history = {
    a: {_id: {matchId: 'a'}, created_at: earlier, elo: '1'},
    b: {_id: {matchId: 'b'}, created_at: later, elo: '2'},
  };
  const held = {matchHistoryUserStats: {u: {g: {history}}}} as unknown as RootState;
  const args = {ids: ['u'], gameId: 'g', performanceOption: 'elo'};
  expect(makeSelectMatchesGraphs()(held, args)).toEqual([[1, 2]]);
});

test("stores a match's lifetime stats by player and skips invalid entries", async () => {
  const args = {matchId: 'm', game: 'g', players: ['a', 'b']};
  await run(app.getUserGameLifetimeStats(args));
  // The list of players is sent as a repeated parameter, not as one joined value.
  expect(
    String(testApp.sandbox.control.requests.find(({path}) => path.endsWith('/lifetime'))?.query),
  ).toBe('match_id=m&game=g&player_ids=a&player_ids=b');
  // Dispatches the success action by hand, so that a response with invalid entries reaches the
  // reducer under the request id "id".
  await run(
    app.getUserGameLifetimeStats.success(
      'id',
      [{_id: {playerId: 'a'}, k: '1'}, null, 7, {_id: []}],
      args,
    ),
  );
  // The result keeps one id per entry, so positions still match the response. `null` and 7 give an
  // empty id, while an `_id` without a player gives "m|g|".
  expect(state().userStats.requests.id?.result).toEqual(['m|g|a', '', '', 'm|g|']);
  expect(
    app.selectGameStatsLifeTimeValuesByMatch(state(), {matchId: 'm', gameId: 'g', userId: 'a'})?.k,
  ).toBe('1');
});
