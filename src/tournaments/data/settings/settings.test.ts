/*
 * Tests the functions that merge and compare match configurations, and those that order and
 * display the settings in them. The cases use small hand-made trees, in which a setting sits under
 * its key and may have children of its own.
 */
import {diff, getModifiedNodes, merge} from './changes';
import {checkOnlyVotingChanged, getPrioritizedNodes, getSimplifiedValue} from './tree';

test('sorts nested settings by priority, and omits settings without one', () => {
  const node = (id: string, priority?: number, children = {}) => ({
    id,
    display: {priority},
    children,
  });
  // "location" is nested in "map" but comes first, because 1 is lower than 3. A priority of 0 is
  // treated like none.
  const tree = {a: node('map', 3, {b: node('location', 1)}), c: node('zero', 0), d: node('none')};
  expect(getPrioritizedNodes(tree).map(({id}) => id)).toEqual(['location', 'map']);
});

// Only a text for true is passed, so false has no text and is returned as the boolean itself. The
// number 0 still becomes text, and a range gives null.
test.each([
  [[{name: 'A'}, {name: 'B'}], 'A, B'],
  [[], ''],
  [[1, 2], '1, 2'],
  [true, 'On'],
  [false, false],
  [{name: 'A'}, 'A'],
  [0, '0'],
  [{min: 1}, null],
  [undefined, null],
])('shows the value %j as %j', (value, text) => {
  expect(getSimplifiedValue({values: {value}}, {trueValue: 'On'})).toBe(text);
});

test('merges objects and replaces arrays, without mutating the arguments', () => {
  const base = {a: {list: [1, 2], kept: 1}};
  expect(merge(base, {a: {list: [3], kept: undefined}})).toEqual({a: {list: [3], kept: 1}});
  expect(base.a.list).toEqual([1, 2]);
});

test('a diff contains changed arrays as a whole, and null for removed values', () => {
  // Only `x` in the second item differs, from 2 to 3, yet the whole list is expected. `same` is
  // left out because it is equal, and `$$hashKey` although it differs.
  const base = {a: {list: [{x: 1}, {x: 2}], same: 1, gone: 1}, $$hashKey: 1};
  expect(diff(base, {a: {list: [{x: 1}, {x: 3}], same: 1}, $$hashKey: 2})).toEqual({
    a: {list: [{x: 1}, {x: 3}], gone: null},
  });
});

test('only values, voting steps, rounds and voting times count as modified', () => {
  const map = {label: {en: 'Map'}, values: {value: ['a', 'b']}};
  const base = {overview: {round: {to_play: 1}}, tree: {map}};
  const values = {value: ['c', 'd']};

  expect(getModifiedNodes(base, {tree: {map: {label: {en: 'Arena'}}}})).toEqual({});
  expect(getModifiedNodes(base, {overview: {round: {to_play: 3}}})).toEqual({
    overview: {round: {to_play: 3}},
  });
  // Both items of the value change, but they belong to one node, so it is listed once. The node is
  // the merged one: it has the new values and keeps its label.
  expect(getModifiedNodes(base, {tree: {map: {values}}})).toEqual({
    tree: [{path: ['tree', 'map'], node: {...map, values}}],
  });
  // The three cases are added voting steps with an equal value, a different value, and a node
  // without values.
  expect(
    [{...map.values, voting_steps: [1]}, values, null].map(other =>
      checkOnlyVotingChanged(map, {values: other}),
    ),
  ).toEqual([true, false, null]);
});
