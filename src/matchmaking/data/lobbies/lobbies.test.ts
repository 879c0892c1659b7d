import * as events from './events';
import {getLobbySelf, leaveLobby} from './requests';
import {lobbyV4} from './slice';
import {transformLobbyV1ToV2} from './transformLobby';
import type {LobbyRecord} from './types';

const player = (id: string) => ({id, nickname: id.toUpperCase()});
const lobby: LobbyRecord = {
  id: 'l',
  current_size: 3,
  current_players: ['me', 'ann', 'bob'].map(player),
  pending_players: [{...player('cid'), expire_date: 'soon'}],
  owner: player('me'),
};
const createEvent = (event: {dataActionType: string}, payload: object) => ({
  type: event.dataActionType,
  payload,
  meta: {currentUserId: 'me'},
});

test.each<[string, object, LobbyRecord | null]>([
  [
    'somebody leaves',
    createEvent(events.lobbyMemberLeft, {player_id: 'ann'}),
    {...lobby, current_size: 2, current_players: ['me', 'bob'].map(player)},
  ],
  ['the user leaves', createEvent(events.lobbyMemberLeft, {player_id: 'me'}), null],
  [
    'the user is kicked with others',
    createEvent(events.lobbyMembersKicked, {users: [player('bob'), player('me')]}),
    null,
  ],
  [
    'somebody is invited again',
    createEvent(events.lobbyMembersInvited, {users: [player('cid')], expire_date: 'later'}),
    {...lobby, pending_players: [{...player('cid'), expire_date: 'later'}]},
  ],
  [
    'an invitation is accepted',
    createEvent(events.lobbyMemberAccepted, {user: player('cid')}),
    {...lobby, current_players: ['me', 'ann', 'bob', 'cid'].map(player), pending_players: []},
  ],
  ['a stranger can’t lead', createEvent(events.lobbyOwnerChanged, {new_owner_id: 'cid'}), lobby],
  [
    'a member can',
    createEvent(events.lobbyOwnerChanged, {new_owner_id: 'ann'}),
    {...lobby, owner: player('ann')},
  ],
  ['another lobby ends', createEvent(events.lobbyDisbanded, {lobby_id: 'other'}), lobby],
  ['the user has left', leaveLobby.success('r', lobby, {id: 'l'}), null],
  [
    'the service knows of no lobby',
    getLobbySelf.success('r', null as unknown as LobbyRecord, undefined),
    null,
  ],
])('%s', (_, action, expected) => {
  const state = lobbyV4({entity: lobby, requests: {}}, action as never);
  expect(state.entity).toEqual(expected);
});

test('events of a lobby mean nothing to who is in none', () => {
  const none = {entity: null, requests: {}};
  expect(lobbyV4(none, createEvent(events.lobbyMemberAccepted, {user: player('cid')}))).toBe(none);
});

test('an older lobby gets the newer status, or none', () => {
  expect(transformLobbyV1ToV2({id: 'l', status: 'queued'})).toEqual({
    id: 'l',
    status: 'STATUS_QUEUED',
  });
  expect(transformLobbyV1ToV2({status: 'other'}).status).toBeUndefined();
});
