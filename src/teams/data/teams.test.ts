import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {playerId, TEAMS} from '#sandbox/world/story';
import {type Road, startRoad} from '../../../tests/road';

const ME = playerId('demo');
const OONA = playerId('Oona');

let road: Road;
let teams: typeof import('./requests') & typeof import('./selectors');

const run = async (thunk: unknown) => road.store.dispatch(thunk as UnknownAction);
const state = (): RootState => road.store.getState();
const held = (teamId: string) => teams.selectTeam(state(), {teamId});
const ownNames = () =>
  teams
    .makeSelectUserTeams()(state(), {userId: ME})
    ?.map(({name}) => name);

beforeAll(async () => {
  road = await startRoad({isSignedIn: true});
  teams = {...require('./requests'), ...require('./selectors')};
  await road.until(({session}) => session);
  road.sandbox.world.demoPlayer.email_verified = true;
  // The second player: nobody answers for her.
  road.sandbox.world.logins.grant(OONA);
});

/** As the team's screen does. Resolves once pushes arrive. */
async function follow(teamId: string) {
  const events = require('./events') as typeof import('./events');
  const {teamUpdated, ...others} = events;
  for (const [name, event] of [...Object.entries(others), ['team', teamUpdated] as const]) {
    if (name.startsWith('team')) await run(event({teamId} as never, {id: 'test', subscribe: true}));
  }
  const {world} = road.sandbox;
  await road.until(() => {
    world.teams.update(world.teams.get(teamId), {nickname: 'HEARD'});
    return held(teamId)?.nickname === 'HEARD';
  });
}

test('a team is made, joined by a second player, left by her and deleted', async () => {
  const {world} = road.sandbox;
  const fields = {game: 'cs2', nickname: 'NEW', leader: ME};
  await run(teams.createTeam({...fields, name: 'Five Alive'}));
  await run(teams.createTeam({...fields, name: 'Newcomers'}));
  const [refused, made] = Object.entries(state().teams_next.requests)
    .filter(([id]) => id.startsWith('createTeam'))
    .map(([, record]) => record);
  expect(refused?.error).toEqual(new Error('A team of this name exists already'));
  const id = made?.result as string;
  await follow(id);

  await run(teams.inviteUserV2({id, userId: OONA}));
  expect(held(id)?.pending_members_ids).toEqual([OONA]);
  world.teams.answerInvitation(world.teams.get(id), world.player(OONA), true);
  await road.until(() => held(id)?.members?.length === 2);
  expect(held(id)).toEqual(world.teams.record(world.teams.get(id)));

  await run(teams.updateMemberRole({id, userId: OONA, params: {role: 'officer'}}));
  expect(held(id)?.officers).toEqual([OONA]);
  world.teams.remove(world.teams.get(id), OONA);
  await road.until(() => held(id)?.members?.length === 1);
  expect(held(id)?.members_ids).toEqual([ME]);

  await run(teams.deleteTeam({id}));
  expect(held(id)).toBeUndefined();
});

test('a team that the player joins is listed, until they leave it', async () => {
  const member = {id: TEAMS.paperTigers.id, userId: ME};
  const page = {userId: ME, offset: 0, limit: 10};
  await run(teams.getUserTeams(page));
  await run(teams.acceptInviteV2(member));
  expect(ownNames()).toEqual(['Five Alive', 'Kindling', 'Paper Tigers']);

  await run(teams.getUserTeams(page, {force: true}));
  const {requestId} = teams.getUserTeams.getRequestIdAndPagination(page);
  expect(state().teams_next.requests[requestId]?.result).toHaveLength(3);

  // Not every answer holds the team.
  const answerNothing = (method: string) =>
    road.sandbox.control.fail({method, path: '/teams', status: 200, body: {}});
  answerNothing('DELETE');
  await run(teams.removeMemberV2(member));
  expect(ownNames()).toEqual(['Five Alive', 'Kindling']);
  // The service still counts the player among the members.
  answerNothing('PUT');
  await run(teams.acceptInviteV2(member));
  await road.until(() => ownNames()?.length === 3);
});

test('a team that was made for one tournament can be kept', async () => {
  const {world} = road.sandbox;
  const fields = {name: 'team_demo', game: 'cs2', status: 'TEMPORARY'} as const;
  const {guid} = world.teams.create(world.demoPlayer, fields);
  await run(teams.convertTemporaryTeam({id: guid, teamName: 'Keepers'}));
  expect(held(guid)).toMatchObject({name: 'Keepers', status: 'PERMANENT'});
});
