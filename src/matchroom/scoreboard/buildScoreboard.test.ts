/*
 * These tests build scoreboards from one small round and configuration and compare the columns,
 * cells and order of players. The players are listed out of order and include an empty entry, so
 * both the sorting and the filtering show in the results. The last test puts rounds into a
 * store-shaped object and goes through the selector instead of calling the builder directly.
 */
import type {RootState} from '#/app/rootReducer';
import type {RoundStats, StatsConfig} from '#/stats/data/types';
import {buildScoreboard, selectTeamScoreboards, sortTeamStats} from './buildScoreboard';

const label = (en: string) => ({label: {en}});
const grouping = {
  team_result_summary: [],
  match_result: {
    items: ['k', 'k2'],
    sortKey: {type: 'integer'},
    aux_keys: {mode: {duel: ['hero']}},
  },
};
const config: StatsConfig = {
  id: 'g',
  mapping: {
    k: label('Kills'),
    k2: label('Kills'),
    hero: {
      ...label('Hero'),
      values: {
        a: {...label('A'), image_url_small: 's.jpg', image_url_regular: 'r.jpg'},
        b: label('B'),
      },
    },
  },
  grouping,
};
/**
 * The integer sort on k puts 10 before 9, although text would compare the other way. The empty
 * entry is dropped, while "none" stays and comes last because it has no k.
 */
const players = [
  {nickname: 'nine', k: '9', k2: '1.50', hero: 'b'},
  {},
  {nickname: 'none', hero: 'c'},
  {nickname: 'ten', k: '10', k2: 0, hero: 'a'},
];
const round: RoundStats = {
  game: 'g',
  matchRound: '1',
  mode: 'duel',
  teams: [{teamId: 't', players}],
};

test('creates a cell for each player and column, even if two columns have the same title', () => {
  const {columns = [], teams = []} = buildScoreboard(round, config) ?? {};
  expect(columns.map(({title}) => title)).toEqual(['Kills', 'Kills', 'Hero']);
  // Hero "a" has a small image, "b" only a label, and "c" no description, so the cells hold a URL,
  // the label and the raw value. The 0 must stay a value and not become an empty cell.
  expect(
    teams[0]?.players.map(({nickname, cells}) => [nickname, ...cells.map(cell => cell?.value)]),
  ).toEqual([
    ['ten', '10', 0, 's.jpg'],
    ['nine', '9', '1.50', 'B'],
    ['none', undefined, undefined, 'c'],
  ]);
  // Every plain object inherits "constructor", so only a lookup of own properties finds no extra
  // columns for this mode and leaves the two main ones.
  expect(buildScoreboard({...round, mode: 'constructor'}, config)?.columns).toHaveLength(2);
  expect(
    buildScoreboard(round, {...config, grouping: {...grouping, team_result_summary: undefined}}),
  ).toBeUndefined();
});

test.each([
  ['integer', ['10', '9.1', '9.9', 'n/a', undefined]],
  ['float', ['10', '9.9', '9.1', 'n/a', undefined]],
  ['text', ['n/a', '9.9', '9.1', '10', undefined]],
])('sorts players by a stat of the type %s', (type, order) => {
  const mixed = ['n/a', '9.1', undefined, '10', '9.9'].map(k => ({k}));
  // As integers, "9.1" and "9.9" both become 9, so they keep their input order. As floats they
  // differ, and as text "n/a" sorts above the digits.
  expect(sortTeamStats(mixed, 'k', type).map(({k}) => k)).toEqual(order);
});

test('finds a set by its numbers, and a round without sets by its index', () => {
  const of = (matchRound: string, setNumber: string) => ({
    ...round,
    matchRound,
    setNumber,
    teams: [{teamId: `${matchRound}.${setNumber}`, players}],
  });
  const state = {
    matchStats: {entities: {m: [of('1', '1'), of('1', '2'), of('2', '1')]}},
    gameStatsConfig: {entities: {g: config}},
  } as unknown as RootState;
  const find = (at: number, set?: number) =>
    selectTeamScoreboards(state, {matchId: 'm', round: at, set})?.teams[0]?.id;
  // With a set, both numbers go up by 1, so round 1 and set 0 find "2.1". Without a set, 1 is an
  // index into the list and finds "1.2". Round 2 has no second set, hence the undefined.
  expect([find(1, 0), find(0, 1), find(1), find(1, 1)]).toEqual(['2.1', '1.2', '1.2', undefined]);
});
