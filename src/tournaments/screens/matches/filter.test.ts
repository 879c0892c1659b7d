/*
 * Exercises the match filter logic without rendering anything. Sequences of player events are
 * folded through the reducer, starting from an empty applied filter with the sheet closed. The
 * helpers that choose the default phase, the groups and the sections get minimal inputs that hold
 * just the fields they read.
 */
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
  [
    'keeps changes pending until they are applied',
    [opened, round2],
    {applied: {}, pending: {round: 2}},
  ],
  [
    'discards pending changes when the sheet is dismissed',
    [opened, round2, dismissed, opened],
    {applied: {}, pending: {}},
  ],
  [
    'keeps the applied filter when the sheet closes afterwards',
    [opened, round2, applied, dismissed],
    {applied: {round: 2}},
  ],
  ['ignores changes after the sheet was dismissed', [opened, dismissed, round2], {applied: {}}],
  [
    'keeps the other filters when a phase is chosen',
    [opened, round2, applied, {type: 'phaseChosen', phase: 'past'}],
    {applied: {round: 2, state: 'past'}},
  ],
  [
    'restores the default when the filters are cleared',
    [opened, round2, applied, opened, {type: 'cleared'}],
    {applied: {}},
  ],
])('%s', (_, events, expected) => {
  // `toEqual` treats a key with an undefined value like a missing key. A change on a closed sheet
  // returns `pending: undefined`, and that still equals `{applied: {}}`.
  expect(events.reduce(filtersReducer, {applied: {}})).toEqual(expected);
});

test('shows matches by default in each status, including matches during their check-in', () => {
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

test('always offers groups as filters, but brackets only if there are several', () => {
  // A group without a `type` is a plain group, so even a single one is offered.
  expect(getFilterGroups({1: {}}).groups).toMatchObject([{number: 1}]);
  expect(getFilterGroups({1: {type: 'simpleBracket'}}).groups).toEqual([]);
  expect(
    getFilterGroups({1: {type: 'simpleBracket'}, 3: {type: 'singleFinalBracket'}}).groups,
  ).toMatchObject([
    {number: 1, name: 'upperBracket'},
    {number: 3, name: 'grandFinals'},
  ]);
});

test('lists the highest round first and omits matches without a round', () => {
  // Grouping reads only `entityCustom`, so the cast lets these objects leave out the rest of a
  // match.
  const matches = [1, 10, undefined, 2, 10].map(round => ({entityCustom: {round}}) as Match);
  // Round 10 checks that keys are compared as numbers: as text in descending order, 2 would come
  // before 10.
  expect(groupMatches(matches, 'round').map(([round, list]) => [round, list.length])).toEqual([
    [10, 2],
    [2, 1],
    [1, 1],
  ]);
});
