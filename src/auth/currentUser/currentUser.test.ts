import type {RootState} from '#/app/rootReducer';
import type {SessionRecord} from '../session/types';
import * as account from './account';
import * as friends from './friends';
import * as games from './games';
import * as roles from './roles';

const stateOf = (session: Partial<SessionRecord> | null) => ({session}) as RootState;
const signedOut = stateOf(null);
const player = stateOf({
  guid: 'me',
  friends_ids: ['ann', 'both'],
  pending_friendship: ['bob', 'both'],
  pending_friend_requests: ['cid'],
  games: {cs2: {region: 'EU', skill_level: 7, tags: ['manual']}, dota2: {}},
  platforms: {steam: {}},
  roles: ['gameadmin', 'imageadmin'],
});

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

  ['a friend', friends.selectFriendshipStatus(player, {userId: 'ann'}), 'friends'],
  ['asked', friends.selectFriendshipStatus(player, {userId: 'bob'}), 'pending'],
  ['in both lists', friends.selectFriendshipStatus(player, {userId: 'both'}), 'pending'],
  ['has asked', friends.selectFriendshipStatus(player, {userId: 'cid'}), 'none'],

  ['a game of the user', games.selectHasGameRegistered(player, 'dota2'), true],
  ['another game', games.selectHasGameRegistered(player, 'lol'), false],
  ['no game at all', games.selectHasGameRegistered(stateOf({games: {}}), 'lol'), undefined],
  ['entered by hand', games.selectIsCurrentUserGameManualTagged(player, {gameId: 'cs2'}), true],
  ['untagged', games.selectIsCurrentUserGameManualTagged(player, {gameId: 'dota2'}), undefined],

  ['any role of a list', roles.selectIsZelvanAdminOrGameAdmin(player), true],
  ['one role', roles.selectIsZelvanAdmin(player), false],
  ['a permission', roles.selectHasPermission(player, ['imageadmin', 'watchops']), true],
])('%s', (_, response, expected) => expect(response).toBe(expected));

test.each([
  ['the 18th birthday', {date: '14', month: '3', year: '2008'}, true],
  ['the day before', {date: '15', month: '3', year: '2008'}, false],
  ['a month before', {date: '1', month: '4', year: '2008'}, false],
  ['a month after', {date: '31', month: '2', year: '2008'}, true],
  ['older', {date: '31', month: '12', year: '2007'}, true],
  ['no year', {date: '1', month: '1'}, false],
  ['only a year', {year: '2008'}, true],
])('of age: %s', (_, birthDate, expected) => {
  expect(account.isAdult(birthDate, new Date(2026, 2, 14))).toBe(expected);
});

test('what is built from several fields stays the same object while they do', () => {
  const state = stateOf({country: 'fi', birthdate: {year: '2000'}});
  const first = account.selectPartialCurrentUserForSensitiveCheck(state);
  expect(first).toEqual({
    country: 'fi',
    geolocation: {country_code: ''},
    birthdate: {year: '2000'},
  });
  const renamed = stateOf({...state.session, nickname: 'new'});
  expect(account.selectPartialCurrentUserForSensitiveCheck(renamed)).toBe(first);
});
