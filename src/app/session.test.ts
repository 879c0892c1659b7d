import {mapSessionV1ToSession} from '#/auth/session/mapSession';
import type {SessionRecord} from '#/auth/session/types';
import {session} from './session';

const me = mapSessionV1ToSession({
  id: 'me',
  about: 'old',
  memberships: ['premium', 'unlimited'],
  friends: ['ann'],
  pending_friend_requests: ['bob', 'cid', 'dan'].map(user_id => ({user_id})),
  pending_friendship: [{user_id: 'eve'}],
  games: {cs2: {region: 'EU', skill_level: 3}},
  tags: ['beta'],
});

const users = (...ids: string[]) => ids.map(id => ({id}));
const region = {game: 'cs2', gameId: 'g', region: 'US', regionUpdatedByUserAt: 'today'};
const operation = {operation: 'register', user: {game_name: 'x'}, entity: {platform: 'steam'}};

/** Each action changes only the listed fields. */
test.each<[type: string, payload: unknown, change: Partial<SessionRecord>]>([
  ['FETCH_CURRENT_SESSION_SUCCESS', {nickname: 'new'}, {nickname: 'new'}],
  ['SET_ACCOUNT', null, {}],
  ['UPDATE_USER_SUCCESS', {guid: 'other', nickname: 'x'}, {}],
  ['SET_GAMES', undefined, {games: {}}],
  ['ADD_USER_TAG', 'beta', {}],
  ['ADD_USER_TAG', 'alpha', {tags: ['beta', 'alpha']}],
  ['REMOVE_FRIEND_SUCCESS', {friends: []}, {friends_ids: []}],
  ['friendRequests/createFriendRequest/succeeded', {}, {}],
  ['emailVerification/verifyEmail/succeeded', {}, {email_verified: true}],
  [
    'friendRequests/friendRequestReceived/data',
    {requesting_user: {id: 'bob'}},
    {pending_friend_requests: ['bob', 'cid', 'dan']},
  ],
  [
    'friendRequests/friendRequestsUpdate/data',
    {accepted_users: users('bob'), rejected_users: users('dan'), requested_users: users('fay')},
    {
      pending_friend_requests: ['cid'],
      friends_ids: ['ann', 'bob'],
      pending_friendship: ['eve', 'fay'],
    },
  ],
  [
    'friendRequests/friendshipRequestAccepted/data',
    {requested_user: {id: 'eve'}},
    {pending_friendship: [], friends_ids: ['ann', 'eve']},
  ],
  [
    'friendRequests/acceptFriendRequests/succeeded',
    {users: ['cid']},
    {pending_friend_requests: ['bob', 'dan'], friends_ids: ['ann', 'cid']},
  ],
  // Both players had sent each other a friend request.
  [
    'friendRequests/acceptFriendRequests/succeeded',
    {users: ['eve']},
    {pending_friendship: [], friends_ids: ['ann', 'eve']},
  ],
  [
    'friendRequests/friendshipRequestAccepted/data',
    {requested_user: {id: 'cid'}},
    {pending_friend_requests: ['bob', 'dan'], friends_ids: ['ann', 'cid']},
  ],
  [
    'friendRequests/rejectFriendRequests/succeeded',
    {users: ['cid']},
    {pending_friend_requests: ['bob', 'dan']},
  ],
  [
    'profile/updateGameRegion/succeeded',
    region,
    {games: {cs2: {game_id: 'g', region: 'US', region_updated_at: 'today'}}},
  ],
  ['profile/updateGameRegion/succeeded', {...region, game: 'lol'}, {}],
  [
    'accountIntegration/userAccountOperationSuccess/data',
    operation,
    {platforms: {steam: {game_name: 'x'}}},
  ],
  ['accountIntegration/userAccountOperationSuccess/data', {...operation, operation: 'refresh'}, {}],
])('handles %s with %j', (type, payload, change) => {
  expect(session(me, {type, payload})).toEqual({...me, ...change});
});

test('removes a friend even if the response contains no list of friends', () => {
  const meta = {parameters: [{userId: 'me', friendId: 'ann'}]};
  expect(session(me, {type: 'REMOVE_FRIEND_SUCCESS', meta})).toEqual({...me, friends_ids: []});
});

test('replaces the account after a full update, and ignores partial updates while signed out', () => {
  const update = {type: 'UPDATE_USER_SUCCESS', payload: {guid: 'me', nickname: 'new'}};
  expect(session(me, update)).toEqual(update.payload);
  expect(session(null, {type: 'ADD_USER_TAG', payload: 'x'})).toBeNull();
  expect(session(null, {type: 'SET_ACCOUNT', payload: {guid: 'me'}})).toEqual({guid: 'me'});
  expect(session(me, {type: 'CLEAR_ACCOUNT'})).toBeNull();
});
