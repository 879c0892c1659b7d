/*
 * Runs the team requests, reducers and selectors in a complete test app that talks to a sandbox
 * server. The tests dispatch requests through the app's store, or change the sandbox's world
 * directly so that the app has to learn of the change from events. All tests share one app,
 * started once, so teams stored by one test are still there in the next, and the last test relies
 * on that.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getPlayerId, TEAMS} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../tests/testApp';

const ME = getPlayerId('demo');
const OONA = getPlayerId('Oona');

let testApp: TestApp;
/**
 * Filled by `require` after the app has started. A static import would load these modules before
 * `startTestApp` runs, so only their types are used here.
 */
let teams: typeof import('./requests') & typeof import('./selectors');

const run = async (thunk: unknown) => testApp.store.dispatch(thunk as UnknownAction);
const state = (): RootState => testApp.store.getState();
const getStoredTeam = (teamId: string) => teams.selectTeam(state(), {teamId});
const getUserTeamNames = () =>
  teams
    .makeSelectUserTeams()(state(), {userId: ME})
    ?.map(({name}) => name);

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  teams = {...require('./requests'), ...require('./selectors')};
  await testApp.waitForState(({session}) => session);
  testApp.sandbox.world.demoPlayer.email_verified = true;
  // Sign Oona in, because the sandbox replies to invites for players who aren't signed in.
  testApp.sandbox.world.logins.issueTokens(OONA);
});

/** Subscribes to the events of the team's screen, and waits until they arrive. */
async function subscribeToTeam(teamId: string) {
  const events = require('./events') as typeof import('./events');
  const {teamUpdated, ...others} = events;
  // Only names that start with `team` pass the check below, which leaves out the `userTeam…`
  // events. `teamUpdated` comes last, so the other subscriptions have been requested by the time
  // its event is heard.
  for (const [name, event] of [...Object.entries(others), ['team', teamUpdated] as const]) {
    if (name.startsWith('team')) await run(event({teamId} as never, {id: 'test', subscribe: true}));
  }
  const {world} = testApp.sandbox;
  await testApp.waitForState(() => {
    // Updates the team again whenever the condition is checked, because an update made before the
    // subscription is active would never reach the app.
    world.teams.update(world.teams.get(teamId), {nickname: 'HEARD'});
    return getStoredTeam(teamId)?.nickname === 'HEARD';
  });
}

test('creates a team, adds and removes a second player, and deletes the team', async () => {
  const {world} = testApp.sandbox;
  const fields = {game: 'cs2', nickname: 'NEW', leader: ME};
  await run(teams.createTeam({...fields, name: 'Five Alive'}));
  await run(teams.createTeam({...fields, name: 'Newcomers'}));
  // The records keep the order in which the requests were made. The first name is already taken,
  // so the first record is the refused one.
  const [refused, made] = Object.entries(state().teams_next.requests)
    .filter(([id]) => id.startsWith('createTeam'))
    .map(([, record]) => record);
  expect(refused?.error).toEqual(new Error('A team of this name exists already'));
  const id = made?.result as string;
  await subscribeToTeam(id);

  // Needs no wait afterwards, because the reducer adds the invited player's ID itself when the
  // request succeeds.
  await run(teams.inviteUserV2({id, userId: OONA}));
  expect(getStoredTeam(id)?.pending_members_ids).toEqual([OONA]);
  // The answer is given in the sandbox, not through the app, so the store learns of it only from
  // an event.
  world.teams.answerInvitation(world.teams.get(id), world.getPlayer(OONA), true);
  await testApp.waitForState(() => getStoredTeam(id)?.members?.length === 2);
  // Compares the whole record, so a list that the events left out of step with the server would
  // fail here.
  expect(getStoredTeam(id)).toEqual(world.teams.toRecord(world.teams.get(id)));

  await run(teams.updateMemberRole({id, userId: OONA, params: {role: 'officer'}}));
  expect(getStoredTeam(id)?.officers).toEqual([OONA]);
  world.teams.remove(world.teams.get(id), OONA);
  await testApp.waitForState(() => getStoredTeam(id)?.members?.length === 1);
  expect(getStoredTeam(id)?.members_ids).toEqual([ME]);

  await run(teams.deleteTeam({id}));
  expect(getStoredTeam(id)).toBeUndefined();
});

test('lists a team from joining to leaving, even if responses don’t contain it', async () => {
  const member = {id: TEAMS.paperTigers.id, userId: ME};
  const page = {userId: ME, offset: 0, limit: 10};
  await run(teams.getUserTeams(page));
  await run(teams.acceptInviteV2(member));
  expect(getUserTeamNames()).toEqual(['Five Alive', 'Kindling', 'Paper Tigers']);

  await run(teams.getUserTeams(page, {force: true}));
  const {requestId} = teams.getUserTeams.getRequestIdAndPagination(page);
  expect(state().teams_next.requests[requestId]?.result).toHaveLength(3);

  // Some responses don't contain the team.
  const sendEmptyResponse = (method: string) =>
    testApp.sandbox.control.addFault({method, path: '/teams', status: 200, body: {}});
  sendEmptyResponse('DELETE');
  // The empty response can't update the team, so the reducer removes the player using the
  // request's arguments.
  await run(teams.removeMemberV2(member));
  expect(getUserTeamNames()).toEqual(['Five Alive', 'Kindling']);
  // The intercepted DELETE never reached the sandbox, where the player is still a member.
  sendEmptyResponse('PUT');
  // Without a team in the response, the reducer has nothing to store. The team reaches the list
  // some time later, hence the wait.
  await run(teams.acceptInviteV2(member));
  await testApp.waitForState(() => getUserTeamNames()?.length === 3);
});

test('converts a temporary team to a permanent one', async () => {
  const {world} = testApp.sandbox;
  const fields = {name: 'team_demo', game: 'cs2', status: 'TEMPORARY'} as const;
  const {guid} = world.teams.create(world.demoPlayer, fields);
  // The app didn't create this team itself. That doesn't matter, because the whole team is stored
  // from the response.
  await run(teams.convertTemporaryTeam({id: guid, teamName: 'Keepers'}));
  expect(getStoredTeam(guid)).toMatchObject({name: 'Keepers', status: 'PERMANENT'});
});

test('keeps the teams after a response without a body, but not after an empty list', async () => {
  const {control} = testApp.sandbox;
  // Clears the earlier fault first, so that the list is answered with the new body and not the
  // previous one.
  const listedNames = async (body: unknown) => {
    control.clearFaults();
    // The app might also refetch the teams in the background.
    control.addFault({method: 'GET', path: '/teams', status: 200, body, times: 9});
    await run(teams.getUserTeams({userId: ME, offset: 0, limit: 10}, {force: true}));
    return getUserTeamNames();
  };
  const names = getUserTeamNames();
  expect(names).toContain('Kindling');
  expect(await listedNames('')).toEqual(names);
  // An empty page is shorter than the limit of 10 and so counts as the complete list, which
  // removes the user from the stored teams.
  expect(await listedNames({payload: null})).toEqual([]);
});
