/*
 * Checks the order and default date of schedule items, and which label a round gets with and
 * without a group.
 */
import {getBestOfByRound, sortChampionshipSchedule} from './schedule';

test('sorts rounds by number, and omits empty entries', () => {
  expect(sortChampionshipSchedule({10: {date: '5'}, 2: {}, 3: null})).toEqual([
    {roundNumber: 2, date: 0},
    {roundNumber: 10, date: 5},
  ]);
});

test('finds the configuration of a round in its own bracket', () => {
  const bestOf = (en: string) => ({overview: {round: {label: {en}}}});
  const configurations = [
    {group: 1, round: 1, matchConfiguration: bestOf('1')},
    {group: 3, round: 1, matchConfiguration: bestOf('5')},
  ];
  // Group 3 has its own entry, group 2 has none and gets the default, and without a group the
  // first entry for round 1 wins.
  expect(
    [3, 2, undefined].map(group =>
      getBestOfByRound({roundNumber: 1, group}, configurations, bestOf('3')),
    ),
  ).toEqual(['5', '3', '1']);
});
