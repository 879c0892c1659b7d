/*
 * Checks the selectors that turn a stored match into a title, a result, a placement and a kill
 * count. Each case changes a copy of one base match, wraps it in a minimal store state and
 * compares the values that are left with a list.
 */
import type {RootState} from '#/app/rootReducer';
import type {MatchHistory} from '../types';
import {selectMatchTitle, selectUserKills, selectUserPlacement, selectWinLoss} from './selectors';

const match: MatchHistory = {
  matchId: 'm',
  teams: {faction1: {name: 'Them'}, faction2: {name: 'Us', roster: [{id: 'me'}]}},
  faction1Nickname: 'They',
  faction2Nickname: 'We',
  winner: 'faction2',
};
const results = [{factions: {faction2: {score: 3, players: [{id: 'me', data: {kills: 12}}]}}}];

function read(changes: Partial<MatchHistory>, gameIds?: string[]) {
  const state = {
    userMatchHistory: {entities: {'me|m': {...match, ...changes}}},
  } as unknown as RootState;
  // Undefined values are dropped, so a case lists just what exists. A win without `results` has no
  // placement and no kills, which leaves `['They', 'W']`.
  return [selectMatchTitle, selectWinLoss, selectUserPlacement, selectUserKills]
    .map(select => select(state, {userId: 'me', matchId: 'm', gameIds}))
    .filter(value => value !== undefined);
}

test.each<[string, Partial<MatchHistory>, unknown[]]>([
  ['a win', {}, ['They', 'W']],
  ['a loss', {winner: 'faction1'}, ['They', 'L']],
  ['a match that nobody has won', {winner: undefined}, ['They']],
  ['a free-for-all', {gameModeType: 'ffa', results}, ['Us', 'NotApplicable', 3, 12]],
  ['a match that the user has left', {teams: {faction1: {}, faction2: {}}}, []],
])('selects the title and result of %s', (_, changes, expected) => {
  expect(read(changes)).toEqual(expected);
});

// With the filter, the lookup uses the key "me|cs2|m", but the match is stored under "me|m".
test('finds no unfiltered matches in a list that is filtered by games', () => {
  expect(read({}, ['cs2'])).toEqual([]);
});
