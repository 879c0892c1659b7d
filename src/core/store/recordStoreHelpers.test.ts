/*
 * Checks the helpers that build reducer handlers and selectors for records and lists by id. The
 * handlers share one table, whose rows give a title, a handler, a state, a payload and the
 * expected result. The selectors have their own test at the end.
 */
import type {RootState} from '#/app/rootReducer';
import * as helpers from './recordStoreHelpers';

type Leaves = {id: string; leaves: string[]};
const idOf = ({id}: Leaves) => id;
const all = ({leaves}: Leaves) => leaves;
const first = ({leaves}: Leaves) => leaves[0] as string;

const merge = helpers.makeMergeEntities('rooms');
const append = helpers.makeAddToLeafArray(idOf, first);
/**
 * Items that are already in the list aren't doubled: adding 1, 2 and 3 in front of 3 and 4 gives
 * 1, 2, 3, 4.
 */
const prepend = helpers.makeAddMultiToLeafArray(idOf, all, {unshift: true});
const remove = helpers.makeRemoveFromLeafArray(idOf, first);
/**
 * Stands for the identical object. `toEqual` alone would also accept an equal copy, which would
 * cause needless rerenders.
 */
const SAME = 'the very same state';

// The payload with `__proto__` is parsed from JSON, because in an object literal that key would
// set the prototype instead of adding a record.
test.each<[string, (state: never, action: never) => object, object, unknown, unknown]>([
  [
    'a merge keeps fields without a new value and replaces lists',
    merge,
    {a: {name: 'A', members: ['x', 'y']}},
    {entities: {rooms: {a: {name: undefined, members: ['y']}, b: {}}}},
    {a: {name: 'A', members: ['y']}, b: {}},
  ],
  [
    'a merge of an equal record',
    merge,
    {a: {list: [1]}},
    {entities: {rooms: {a: {list: [1]}}}},
    SAME,
  ],
  ['a merge for another slice', merge, {}, {entities: {users: {a: {}}}}, SAME],
  [
    'a merge with an unsafe id',
    merge,
    {},
    JSON.parse('{"entities":{"rooms":{"__proto__":{"a":1}}}}'),
    SAME,
  ],
  [
    'records are deleted',
    helpers.makeDeleteEntities('rooms'),
    {a: 1, b: 2},
    {entities: {rooms: {a: 0}}},
    {b: 2},
  ],
  ['a flag is created', helpers.resultCreatesFlags, {a: false}, {result: 'a'}, {a: true}],
  [
    'flags are deleted',
    helpers.resultDeletesFlags,
    {a: true, b: true},
    {result: ['a', 'c']},
    {b: true},
  ],
  ['an item is added to a new list', append, {}, {id: 'a', leaves: ['1']}, {a: ['1']}],
  [
    'an item is added that is already in the list',
    append,
    {a: ['1']},
    {id: 'a', leaves: ['1']},
    SAME,
  ],
  [
    'an item is added to a list with an unsafe id',
    append,
    {},
    {id: 'constructor', leaves: ['1']},
    SAME,
  ],
  [
    'items are added to the front of a list',
    prepend,
    {a: ['3', '4']},
    {id: 'a', leaves: ['1', '2', '3']},
    {a: ['1', '2', '3', '4']},
  ],
  ['an item is removed', remove, {a: ['1', '2']}, {id: 'a', leaves: ['1']}, {a: ['2']}],
  ['an item is removed from a missing list', remove, {}, {id: 'a', leaves: ['1']}, SAME],
])('%s', (_, handler, state, payload, expected) => {
  // The state is frozen, so a handler that changes it in place throws instead of passing
  // unnoticed.
  const next = handler(Object.freeze(state) as never, {payload} as never);
  expect(next === state ? SAME : next).toEqual(expected);
});

test('selectors return the field of a record, or undefined without the record', () => {
  const selectMatch = helpers.makeEntitySelector('matches', 'matchId');
  const selectGame = helpers.makeRecordPropSelector(selectMatch)('game');
  const state = {matches: {entities: {m: {game: 'g'}}}} as unknown as RootState;
  expect(selectGame(state, {matchId: 'm'})).toBe('g');
  expect(selectGame(state, {})).toBeUndefined();
  // Each object inherits `constructor`, so a plain lookup would return a function instead of
  // undefined.
  expect(selectMatch(state, {matchId: 'constructor'})).toBeUndefined();
});
