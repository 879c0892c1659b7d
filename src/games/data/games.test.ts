/*
 * Tests the stored game configurations from action to selector: `reduceLoadedGames` runs a
 * successful response through the `games` reducer, and `createState` wraps the result for the
 * selectors. That state holds only the `games` slice, so selectors that need other slices can't be
 * tested with it. The last test covers the value checks for game modes.
 */
import type {RootState} from '#/app/rootReducer';
import * as legacy from './config/legacySelectors';
import {getGames} from './config/requests';
import * as select from './config/selectors';
import {games, updateBetaConfiguration} from './config/slice';
import type {GameConfiguration} from './config/types';
import {isComplexArrayType, isComplexType} from './modes/values';

/**
 * `list` is unknown so that tests can pass malformed responses. Without `before`, the reducer
 * starts from its initial state.
 */
const reduceLoadedGames = (list: unknown, before?: RootState['games']) =>
  games(before, getGames.success('getGames', list as GameConfiguration[], {}));
const createState = (...list: GameConfiguration[]) =>
  ({games: reduceLoadedGames(list)}) as RootState;

const siege = {
  game: 'siege',
  core: {regions: ['EU', 'NA', 'SA'], deprecatedRegions: ['NA'], status: 'alpha'},
  frontend: {shortLabel: 'Siege', metaFieldNames: {gameLevel: 'Level'}},
};
/**
 * Has neither `frontend` nor `regions`, to cover the paths for missing data.
 */
const bare = {game: 'bare', core: {deprecatedRegions: ['NA']}};

test('replaces the games in a response and ignores invalid entries', () => {
  const before = reduceLoadedGames([siege, bare]);
  // The stored "siege" loses its `core` and `frontend`, because entries are replaced and not
  // merged. "bare" isn't in the response and stays.
  expect(reduceLoadedGames([{game: 'siege'}, null, {}], before).entities).toEqual({
    siege: {game: 'siege'},
    bare,
  });
  // `toBe` checks that a response without a list keeps even the identity of `entities`.
  expect(reduceLoadedGames(undefined, before).entities).toBe(before.entities);
});

test('memoizes derived values and returns undefined for unknown games', () => {
  const state = createState(siege, bare);
  const regions = select.selectGameActiveRegions(state, {gameId: 'siege'});
  expect(regions).toEqual(['EU', 'SA']);
  // `toEqual` would also pass for a new array, so only `toBe` proves the memoization.
  expect(select.selectGameActiveRegions(state, {gameId: 'siege'})).toBe(regions);
  expect(select.selectGameActiveRegions(state, {gameId: 'bare'})).toBeUndefined();
  expect(select.selectMetaFieldNames({gameId: 'siege'})(state)).toEqual({game_level: 'Level'});
  expect(select.selectGamesByIds(state, ['bare', 'constructor', 'siege'])).toEqual([bare, siege]);
  expect(select.selectGamesWithFrontendConfiguration(state)).toEqual([siege]);
  expect(select.selectGameIsInAlpha(state, {gameId: 'other'})).toBe(false);
});

test('the legacy selectors merge the core and frontend parts of a game', () => {
  const state = createState(siege, bare, {
    game: 'arena',
    core: {},
    frontend: {shortLabel: 'Arena'},
  });
  // "bare" has no `frontend`, so the legacy selectors leave it out. "Arena" is stored last but
  // expected first.
  expect(legacy.selectById(state, 'siege')).toMatchObject({shortLabel: 'Siege', status: 'alpha'});
  expect(legacy.selectById(state, 'bare')).toBeUndefined();
  expect(legacy.selectGamesLabelsAndRegions(state).map(({label}) => label)).toEqual([
    'Arena',
    'Siege',
  ]);
});

// A falsy update keeps the held mark, and a game without a mark doesn't get one.
test.each([
  ['closed', 'open', 'open'],
  ['closed', false, 'closed'],
  [undefined, true, undefined],
])('updates the beta mark %s with %s to %s', (held, beta, expected) => {
  // "other" isn't in the store, so the test also fails if the update adds a game.
  const update = updateBetaConfiguration([
    {game: 'siege', core: {beta}},
    {game: 'other', core: {beta}},
  ]);
  expect(games(reduceLoadedGames([{game: 'siege', beta: held}]), update).entities).toEqual({
    siege: {game: 'siege', beta: expected},
  });
});

test('treats values with a name as complex, and checks only the first value of a list', () => {
  expect([{name: 'Harbour'}, {}, 'name', 3, null].map(isComplexType)).toEqual([
    true,
    false,
    false,
    false,
    false,
  ]);
  expect(isComplexArrayType([{name: 'Harbour'}, 3])).toBe(true);
  expect([isComplexArrayType([]), isComplexArrayType([], true)]).toEqual([false, true]);
});
