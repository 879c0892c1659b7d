import {getBestOfByRound, sortChampionshipSchedule} from './schedule';

test('rounds are ordered as numbers, and an empty one is left out', () => {
  expect(sortChampionshipSchedule({10: {date: '5'}, 2: {}, 3: null})).toEqual([
    {roundNumber: 2, date: 0},
    {roundNumber: 10, date: 5},
  ]);
});

test('the grand final is not told by the first round of another bracket', () => {
  const bestOf = (en: string) => ({overview: {round: {label: {en}}}});
  const own = [
    {group: 1, round: 1, matchConfiguration: bestOf('1')},
    {group: 3, round: 1, matchConfiguration: bestOf('5')},
  ];
  expect(
    [3, 2, undefined].map(group => getBestOfByRound({roundNumber: 1, group}, own, bestOf('3'))),
  ).toEqual(['5', '3', '1']);
});
