/*
 * Checks the filter rules as pure functions, without a store or components. Most tests start from
 * one default filter and pass it through the rules in the order in which a player would trigger
 * them.
 */
import {
  applyChoices,
  applyPlayerInfo,
  countActiveFilters,
  getChoices,
  listGameModes,
  makeDefaultFilter,
  toggleGameMode,
  toggleStatus,
} from './rules';

const filter = makeDefaultFilter('g', {region: 'EU', skill: 4});

// Each row has the presses, the resulting statuses, the sort direction and the number of active
// filters. The default starts with `['upcoming']`, so the last row goes through `['upcoming',
// 'ongoing']` and `['ongoing']` to `['ongoing', 'upcoming']`. Two statuses still count as one
// filter.
test.each([
  [['upcoming'], [], true, 0],
  [['ongoing'], ['upcoming', 'ongoing'], true, 1],
  [['ongoing', 'ongoing'], ['upcoming'], false, 1],
  [['ongoing', 'upcoming', 'upcoming'], ['ongoing', 'upcoming'], true, 1],
] as const)(
  'updates the status filter after pressing %j',
  (presses, status, sortDescending, count) => {
    const pressed = [...presses].reduce(toggleStatus, filter);
    expect(pressed).toMatchObject({status, sort: {type: 'starting', sortDescending}});
    expect(countActiveFilters(pressed)).toBe(count);
  },
);

test('keeps the selected modes after a region change and ignores a skill level of 0', () => {
  const moved = applyPlayerInfo(toggleGameMode(filter, '2v2'), {region: 'NA', skill: 0});
  expect(moved).toMatchObject({region: ['NA'], gameMode: ['2v2']});
  expect(moved).not.toHaveProperty('skill');
});

test('lists each game mode once, with the English label if there is no translation', () => {
  // The two labels '5v5' become one entry, and the label with neither German nor English is left
  // out.
  const labels = [{de: 'Duell', en: 'Duel'}, {en: '5v5'}, {de: '5v5'}, {fr: 'Solo'}];
  expect(
    listGameModes(
      labels.map(label => ({id: '', overview: {label}})),
      'de',
    ),
  ).toEqual(['5v5', 'Duell']);
});

test('restores the applied choices when the filter sheet opens again', () => {
  const choices = {status: 'finished', join: undefined, joinableOnly: false} as const;
  // Start with 'invite' to check that an undefined `join` removes an earlier restriction.
  const applied = applyChoices({...filter, join: 'invite'}, choices);
  expect(getChoices(applied)).toEqual(choices);
  expect(applied.sort?.sortDescending).toBe(true);
});
