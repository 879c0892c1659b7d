import type {RootState} from '#/app/rootReducer';
import * as helpers from './recordStoreHelpers';

type Leaves = {id: string; leaves: string[]};
const idOf = ({id}: Leaves) => id;
const all = ({leaves}: Leaves) => leaves;
const first = ({leaves}: Leaves) => leaves[0] as string;

const merge = helpers.makeMergeEntities('rooms');
const append = helpers.makeAddToLeafArray(idOf, first);
const prepend = helpers.makeAddMultiToLeafArray(idOf, all, {unshift: true});
const remove = helpers.makeRemoveFromLeafArray(idOf, first);
const SAME = 'the very same state';

test.each<[string, (state: never, action: never) => object, object, unknown, unknown]>([
  [
    'a merge keeps what has no new value, and takes lists whole',
    merge,
    {a: {name: 'A', members: ['x', 'y']}},
    {entities: {rooms: {a: {name: undefined, members: ['y']}, b: {}}}},
    {a: {name: 'A', members: ['y']}, b: {}},
  ],
  ['a merge of what is held', merge, {a: {list: [1]}}, {entities: {rooms: {a: {list: [1]}}}}, SAME],
  ['a merge for another slice', merge, {}, {entities: {users: {a: {}}}}, SAME],
  ['a hostile id', merge, {}, JSON.parse('{"entities":{"rooms":{"__proto__":{"a":1}}}}'), SAME],
  [
    'records go',
    helpers.makeDeleteEntities('rooms'),
    {a: 1, b: 2},
    {entities: {rooms: {a: 0}}},
    {b: 2},
  ],
  ['one flag comes', helpers.resultCreatesFlags, {a: false}, {result: 'a'}, {a: true}],
  ['flags go', helpers.resultDeletesFlags, {a: true, b: true}, {result: ['a', 'c']}, {b: true}],
  ['a list is begun', append, {}, {id: 'a', leaves: ['1']}, {a: ['1']}],
  ['a leaf is listed already', append, {a: ['1']}, {id: 'a', leaves: ['1']}, SAME],
  ['a list under a hostile id', append, {}, {id: 'constructor', leaves: ['1']}, SAME],
  [
    'older leaves',
    prepend,
    {a: ['3', '4']},
    {id: 'a', leaves: ['1', '2', '3']},
    {a: ['1', '2', '3', '4']},
  ],
  ['a leaf goes', remove, {a: ['1', '2']}, {id: 'a', leaves: ['1']}, {a: ['2']}],
  ['a leaf of no list goes', remove, {}, {id: 'a', leaves: ['1']}, SAME],
])('%s', (_, handler, state, payload, expected) => {
  const next = handler(Object.freeze(state) as never, {payload} as never);
  expect(next === state ? SAME : next).toEqual(expected);
});

test('a field is read of a held record, and of nothing else', () => {
  const selectMatch = helpers.makeEntitySelector('matches', 'matchId');
  const selectGame = helpers.makeRecordPropSelector(selectMatch)('game');
  const state = {matches: {entities: {m: {game: 'g'}}}} as unknown as RootState;
  expect(selectGame(state, {matchId: 'm'})).toBe('g');
  expect(selectGame(state, {})).toBeUndefined();
  expect(selectMatch(state, {matchId: 'constructor'})).toBeUndefined();
});
