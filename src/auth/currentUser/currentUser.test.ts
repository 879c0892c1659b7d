/*
 * Checks the account, friends, games and role selectors against small hand-made states. Most cases
 * sit in one table that pairs a selector's answer with the expected value, for a signed-out user
 * and for a sample player. Two further tests cover the age calculation at a fixed date and the
 * object identity of a combined selector.
 */
import type {RootState} from '#/app/rootReducer';
import type {SessionRecord} from '../session/types';
import * as account from './account';
import * as friends from './friends';
import * as games from './games';
import * as roles from './roles';

/**
 * The cast lets a test name only the session fields it needs. All other slices are absent, so this
 * suits only selectors that read nothing but `session`.
 */
const stateOf = (session: Partial<SessionRecord> | null) => ({session}) as RootState;
const signedOut = stateOf(null);
/**
 * `both` is a friend and also has a pending request, which shows which status wins. The empty
 * `dota2` profile still counts as connected, because an object without fields is truthy.
 */
const player = stateOf({
  guid: 'me',
  friends_ids: ['ann', 'both'],
  pending_friendship: ['bob', 'both'],
  pending_friend_requests: ['cid'],
  games: {cs2: {region: 'EU', skill_level: 7, tags: ['manual']}, dota2: {}},
  platforms: {steam: {}},
  roles: ['gameadmin', 'imageadmin'],
});

// The selectors run while this table is built, before any test starts, so one that throws fails
// the whole file instead of its row. `toBe` keeps `undefined` and `false` apart as different
// answers.
test.each<[label: string, answer: unknown, expected: unknown]>([
  ['signed out: id', account.selectCurrentUserId(signedOut), undefined],
  ['signed out: language', account.selectLanguage(signedOut), 'en'],
  ['signed out: adult', account.selectIsAdult(signedOut), false],
  ['signed out: platform', games.selectIsPlatformRegistered(signedOut, 'steam'), false],
  ['signed out: friendship', friends.selectFriendshipStatus(signedOut, {userId: 'ann'}), 'none'],
  [
    'signed out: incoming',
    friends.selectIsPendingIncomingFriendRequest(signedOut, 'cid'),
    undefined,
  ],
  ['signed out: games', games.selectHasConnectedGames(signedOut), undefined],
  ['signed out: permission', roles.selectHasPermission(signedOut, ['imageadmin']), undefined],

  ['friendship with a friend', friends.selectFriendshipStatus(player, {userId: 'ann'}), 'friends'],
  [
    'friendship after a sent request',
    friends.selectFriendshipStatus(player, {userId: 'bob'}),
    'pending',
  ],
  [
    'friendship with a friend and a pending request',
    friends.selectFriendshipStatus(player, {userId: 'both'}),
    'pending',
  ],
  [
    'friendship after a received request',
    friends.selectFriendshipStatus(player, {userId: 'cid'}),
    'none',
  ],

  ['a connected game', games.selectHasGameRegistered(player, 'dota2'), true],
  ['a game that is not connected', games.selectHasGameRegistered(player, 'lol'), false],
  [
    'no connected game at all',
    games.selectHasGameRegistered(stateOf({games: {}}), 'lol'),
    undefined,
  ],
  [
    'a game account that was entered manually',
    games.selectIsCurrentUserGameManualTagged(player, {gameId: 'cs2'}),
    true,
  ],
  [
    'a game account without tags',
    games.selectIsCurrentUserGameManualTagged(player, {gameId: 'dota2'}),
    undefined,
  ],

  ['one of several roles', roles.selectIsZelvanAdminOrGameAdmin(player), true],
  ['a missing role', roles.selectIsZelvanAdmin(player), false],
  ['a permission', roles.selectHasPermission(player, ['imageadmin', 'watchops']), true],
])('%s', (_, response, expected) => expect(response).toBe(expected));

test.each([
  ['the 18th birthday', {date: '14', month: '3', year: '2008'}, true],
  ['the day before the 18th birthday', {date: '15', month: '3', year: '2008'}, false],
  ['the month before the 18th birthday', {date: '1', month: '4', year: '2008'}, false],
  ['the month after the 18th birthday', {date: '31', month: '2', year: '2008'}, true],
  ['the year before', {date: '31', month: '12', year: '2007'}, true],
  ['a birth date without a year', {date: '1', month: '1'}, false],
  ['a birth date with only a year', {year: '2008'}, true],
])('determines whether a user is an adult: %s', (_, birthDate, expected) => {
  // Date counts months from 0, so this is 14 March 2026, whereas month '3' in the birth dates
  // already means March.
  expect(account.isAdult(birthDate, new Date(2026, 2, 14))).toBe(expected);
});

test('returns the same object until one of its fields changes', () => {
  const state = stateOf({country: 'fi', birthdate: {year: '2000'}});
  const first = account.selectPartialCurrentUserForSensitiveCheck(state);
  expect(first).toEqual({
    country: 'fi',
    geolocation: {country_code: ''},
    birthdate: {year: '2000'},
  });
  // The spread creates a new session but keeps the same `birthdate` reference, so only the
  // unrelated `nickname` differs. `toBe` then demands the very same result object, not just an
  // equal one.
  const renamed = stateOf({...state.session, nickname: 'new'});
  expect(account.selectPartialCurrentUserForSensitiveCheck(renamed)).toBe(first);
});
