/*
 * Checks when the rooms of a player's teams appear in and vanish from the chat list. One app,
 * started once, serves all tests, so its store carries state from one test to the next. The first
 * two tests change teams in the sandbox world and wait for the phone to catch up, while the last
 * one dispatches request and success actions by hand to control their order and contents.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {selectUnreadChats} from '#/chat/state/channels/sidebarChannels';
import {receiveInvite} from '#/chat/state/rooms/actions';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import type {UserTeamsQuery} from '#/teams/data/api';
import type {TeamRecord} from '#/teams/data/types';
import {roomIds} from '#sandbox/world/chatRooms';
import {GAMES, getPlayerId, TEAMS} from '#sandbox/world/story';
import {type ChatPhone, toChatPhone} from '../../../tests/chatPhone';
import {startTestApp} from '../../../tests/testApp';

const DEMO = getPlayerId('demo');
const [FORMER, NEW] = [roomIds.team(TEAMS.kindling.id), roomIds.team(TEAMS.aurora.id)];

let phone: ChatPhone;
let getUserTeams: typeof import('#/teams/data/requests').getUserTeams;
const dispatch = (action: UnknownAction) => phone.store.dispatch(action);

beforeAll(async () => {
  const testApp = await startTestApp({
    isSignedIn: true,
    prepare({world: {chats}}) {
      chats.scriptedPlayers.isEnabled = false;
      // The chat server then omits rooms that the phone doesn't know yet.
      chats.isMinimal = true;
      // Makes the former team's room unread, which the first test needs for its count to fall.
      chats.sendMessage(getPlayerId('Mirelle'), {id: FORMER, isRoom: true}, {body: 'unread'});
    },
  });
  phone = toChatPhone(testApp);
  ({getUserTeams} = require('#/teams/data/requests'));
  await phone.waitForState(({counters}) => counters[FORMER]?.unreadMessages);
});

test('updates the chat list after the player has left and joined teams while offline', async () => {
  const {chat, world} = phone.sandbox;
  // Taken before the outage, while the former team's room still counts as unread.
  const unreadCount = selectUnreadChats(phone.store.getState());
  chat.dropConnections(60_000);
  await phone.waitForState(state => !selectIsConnected(state));
  world.teams.remove(world.teams.get(TEAMS.kindling.id), DEMO);
  world.teams.addMember(world.teams.get(TEAMS.aurora.id), world.demoPlayer);
  chat.dropConnections();
  dispatch({type: 'APP_STATE_ACTIVE'});
  await phone.waitForState(({channels}) => NEW in channels && !(FORMER in channels));
  // One less, because the removed room held an unread message and the new room brings none.
  expect(selectUnreadChats(phone.store.getState())).toBe(unreadCount - 1);
});

test('adds the room of a team that the platform has created for a tournament', async () => {
  const {world} = phone.sandbox;
  const fields = {name: 'team_demo', game: GAMES.siege.id, status: 'TEMPORARY'} as const;
  const channelId = roomIds.team(world.teams.create(world.demoPlayer, fields).guid);
  const events =
    require('#/tournaments/data/subscriptions/events') as typeof import('#/tournaments/data/subscriptions/events');
  // The event names no team, so the new room's id can't come from it.
  dispatch(events.championshipJoinedAction({entity: {}} as never));
  await phone.waitForState(({channels}) => channelId in channels);
});

const COMPLETE = {limit: 10, offset: 0};

/**
 * Without `ids` the payload is undefined, which differs from an empty list: only the latter says
 * that the player has no teams.
 */
function receiveTeams(args: UserTeamsQuery, ids?: string[]) {
  const teams = ids?.map(guid => ({guid, name: guid}) as TeamRecord);
  dispatch(getUserTeams.success(JSON.stringify(args), teams, args));
}

/**
 * `duringRequest` runs between request and success, so what it changes is newer than the teams
 * known when the request started.
 */
function requestTeams(query: Partial<UserTeamsQuery>, ids?: string[], duringRequest?: () => void) {
  const args = {userId: DEMO, ...query};
  dispatch(getUserTeams.request(JSON.stringify(args), args));
  duringRequest?.();
  receiveTeams(args, ids);
}

// A list is complete if it is shorter than its limit: one team with limit 10 passes (1 < 10), but
// with limit 1 the page is full (1 < 1 fails) and more teams may follow.
test.each<[string, isRemoved: boolean, request: () => void]>([
  ['a complete list', true, () => requestTeams(COMPLETE, ['b'])],
  ['an empty list', true, () => requestTeams(COMPLETE, [])],
  ['a response without a body', false, () => requestTeams(COMPLETE)],
  ['a full page', false, () => requestTeams({...COMPLETE, limit: 1}, ['b'])],
  ['a later page', false, () => requestTeams({...COMPLETE, offset: 10}, ['b'])],
  ['the teams of one game', false, () => requestTeams({...COMPLETE, game: 'cs2'}, ['b'])],
  [
    'a list that is older than an invitation',
    false,
    () => requestTeams(COMPLETE, ['b'], () => dispatch(receiveInvite('team-a'))),
  ],
  [
    'a list that is older than another list',
    false,
    () => requestTeams(COMPLETE, ['b'], () => receiveTeams({userId: DEMO}, ['a'])),
  ],
])('%s that lacks a known team removes its room: %j', (_, isRemoved, request) => {
  // Lists team `a` without a limit. The limit then counts as 0, so this response is never complete
  // and removes no rooms itself.
  receiveTeams({userId: DEMO}, ['a']);
  for (const channelId of ['team-a', 'team-never-listed'])
    phone.store.dispatch(phone.chat.setupChannel({channelId, channelType: 'TEAM'}));
  request();
  const {channels} = phone.store.getState();
  // The room of the team that was never listed must stay in every case, even after an empty list.
  expect(['team-a' in channels, 'team-never-listed' in channels]).toEqual([!isRemoved, true]);
});
