import type {Match} from '#/matchmaking/data/match/types';
import {
  type FilterEvent,
  filtersReducer,
  getDefaultPhase,
  getFilterGroups,
  groupMatches,
  STATES_BY_PHASE,
} from './filter';

const opened = {type: 'opened'} as const;
const round2 = {type: 'changed', change: {round: 2}} as const;
const applied = {type: 'applied'} as const;
const dismissed = {type: 'dismissed'} as const;

test.each<[string, FilterEvent[], object]>([
  ['a choice waits in the sheet', [opened, round2], {applied: {}, pending: {round: 2}}],
  [
    'a dismissed choice is forgotten',
    [opened, round2, dismissed, opened],
    {applied: {}, pending: {}},
  ],
  [
    'the sheet leaving undoes no Apply',
    [opened, round2, applied, dismissed],
    {applied: {round: 2}},
  ],
  ['a late change opens no sheet', [opened, dismissed, round2], {applied: {}}],
  [
    'a chip keeps the rest',
    [opened, round2, applied, {type: 'phaseChosen', phase: 'past'}],
    {applied: {round: 2, state: 'past'}},
  ],
  [
    'Clear goes back to the default',
    [opened, round2, applied, opened, {type: 'cleared'}],
    {applied: {}},
  ],
])('%s', (_, events, expected) => {
  expect(events.reduce(filtersReducer, {applied: {}})).toEqual(expected);
});

test('no status with a tab, and no match that checks in, is left without a list', () => {
  const statuses = [
    'seeding',
    'adjustment',
    'scheduling',
    'started',
    'finished',
    'paid',
    'cancelled',
  ];
  expect(statuses.map(getDefaultPhase)).toEqual([
    'ongoing',
    'ongoing',
    'upcoming',
    'ongoing',
    'past',
    'past',
    'past',
  ]);
  expect(STATES_BY_PHASE.ongoing).toContain('CHECK_IN');
});

test('plain groups are always offered, brackets only where there are several', () => {
  expect(getFilterGroups({1: {}}).groups).toMatchObject([{number: 1}]);
  expect(getFilterGroups({1: {type: 'simpleBracket'}}).groups).toEqual([]);
  expect(
    getFilterGroups({1: {type: 'simpleBracket'}, 3: {type: 'singleFinalBracket'}}).groups,
  ).toMatchObject([
    {number: 1, name: 'upperBracket'},
    {number: 3, name: 'grandFinals'},
  ]);
});

test('the highest round comes first, and a match without one is left out', () => {
  const matches = [1, 10, undefined, 2, 10].map(round => ({entityCustom: {round}}) as Match);
  expect(groupMatches(matches, 'round').map(([round, list]) => [round, list.length])).toEqual([
    [10, 2],
    [2, 1],
    [1, 1],
  ]);
});
