/*
 * Checks the lobby reducer by applying single actions to one small lobby and comparing the stored
 * entity. Socket events are built by hand, while finished requests come from the `success`
 * creators of the requests themselves. Two further tests cover a user without a lobby and the
 * conversion of older statuses.
 */
import {createSingletonState} from '#/core/requests/createDomain';
import * as events from './events';
import {getLobbySelf, leaveLobby} from './requests';
import {lobbyV4} from './slice';
import {transformLobbyV1ToV2} from './transformLobby';
import type {LobbyRecord} from './types';

const player = (id: string) => ({id, nickname: id.toUpperCase()});
/**
 * `me` is a member and the owner, and `cid` is only invited. The cases for leaving, accepting and
 * changing the owner rely on these roles, and `current_size` must match the three members.
 */
const lobby: LobbyRecord = {
  id: 'l',
  current_size: 3,
  current_players: ['me', 'ann', 'bob'].map(player),
  pending_players: [{...player('cid'), expire_date: 'soon'}],
  owner: player('me'),
};
/**
 * The reducer listens for `dataActionType`, so an action of this type reaches its handler without
 * a socket. The id in `meta` decides whether a removal clears the lobby.
 */
const createEvent = (event: {dataActionType: string}, payload: object) => ({
  type: event.dataActionType,
  payload,
  meta: {currentUserId: 'me'},
});

// A row holds the title, the action and the expected entity, where null means that the user is in
// no lobby.
test.each<[string, object, LobbyRecord | null]>([
  [
    'removes a member who leaves',
    createEvent(events.lobbyMemberLeft, {player_id: 'ann'}),
    {...lobby, current_size: 2, current_players: ['me', 'bob'].map(player)},
  ],
  [
    'clears the lobby if the user leaves',
    createEvent(events.lobbyMemberLeft, {player_id: 'me'}),
    null,
  ],
  [
    'clears the lobby if the user is kicked together with others',
    createEvent(events.lobbyMembersKicked, {users: [player('bob'), player('me')]}),
    null,
  ],
  [
    'updates a repeated invitation',
    createEvent(events.lobbyMembersInvited, {users: [player('cid')], expire_date: 'later'}),
    {...lobby, pending_players: [{...player('cid'), expire_date: 'later'}]},
  ],
  [
    'turns an invited player into a member',
    createEvent(events.lobbyMemberAccepted, {user: player('cid')}),
    {...lobby, current_players: ['me', 'ann', 'bob', 'cid'].map(player), pending_players: []},
  ],
  [
    'ignores a new owner who isn’t a member',
    createEvent(events.lobbyOwnerChanged, {new_owner_id: 'cid'}),
    lobby,
  ],
  [
    'stores a new owner who is a member',
    createEvent(events.lobbyOwnerChanged, {new_owner_id: 'ann'}),
    {...lobby, owner: player('ann')},
  ],
  [
    'ignores the end of another lobby',
    createEvent(events.lobbyDisbanded, {lobby_id: 'other'}),
    lobby,
  ],
  ['clears the lobby after a request to leave', leaveLobby.success('r', lobby, {id: 'l'}), null],
  [
    'clears the lobby if the service returns none',
    getLobbySelf.success('r', null as unknown as LobbyRecord, undefined),
    null,
  ],
])('%s', (_, action, expected) => {
  const state = lobbyV4(createSingletonState(lobby), action as never);
  // `toEqual` ignores properties that are undefined. The reducer writes `avatar: undefined` for
  // the new owner `ann`, and this still equals `player('ann')`, which has no avatar.
  expect(state.entity).toEqual(expected);
});

test('ignores events if the user isn’t in a lobby', () => {
  const none = createSingletonState(null);
  // `toBe` compares references, so this also proves that the handler left the state object itself
  // untouched.
  expect(lobbyV4(none, createEvent(events.lobbyMemberAccepted, {user: player('cid')}))).toBe(none);
});

test('converts the status of an older lobby, and removes an unknown status', () => {
  expect(transformLobbyV1ToV2({id: 'l', status: 'queued'})).toEqual({
    id: 'l',
    status: 'STATUS_QUEUED',
  });
  // `other` isn't one of the older names, so the lookup finds nothing.
  expect(transformLobbyV1ToV2({status: 'other'}).status).toBeUndefined();
});
