/*
 * Tests minimal mode from both sides: over HTTP, that a seed fixes the response format, and
 * through the world's events, that only listed events and fields remain. Each test starts its own
 * sandbox, because the mode stays on once enabled.
 */
import {type Sandbox, startSandbox} from './sandbox';
import {HUBS, TOURNAMENTS} from './world/story';
import type {RealtimeEvent} from './world/world';

let sandbox: Sandbox;
beforeEach(async () => {
  sandbox = await startSandbox();
});
afterEach(() => sandbox.close());

test('a missing subscription has a different response for some seeds, but always the same for one seed', async () => {
  const {world, control, url} = sandbox;
  const {id} = world.demoPlayer;
  const headers = {Authorization: `Bearer ${world.logins.issueTokens(id).access_token}`};
  const path = `/championships/v1/championship/${TOURNAMENTS.nightOpen.id}/subscription/user/${id}`;
  const requestSubscription = async () => {
    const response = await fetch(url + path, {headers});
    // Seven characters are enough to tell the variants apart: `200 {"p` is a null payload, `200
    // {}` an empty body.
    return `${response.status} ${await response.text()}`.slice(0, 7);
  };
  const responses = new Set<string>();
  // Each seed picks one of six variants, so the loop must run often enough for all of them to
  // occur.
  for (let seed = 1; seed < 40; seed++) {
    control.enableMinimalMode(seed);
    const response = await requestSubscription();
    expect(await requestSubscription()).toBe(response);
    responses.add(response);
  }
  const expectedResponses = ['200 {"p', '200 {}', '204 ', '400 {"m', '403 {"e', '404 {"e'];
  expect([...responses].sort()).toEqual(expectedResponses);
});

test('only guaranteed events and fields are sent', () => {
  const {world, control} = sandbox;
  const [demo, hub] = [world.demoPlayer, world.hubs.get(HUBS.nightOwls.id)];
  const {id, entries} = world.tournaments.get(TOURNAMENTS.nightOpen.id);
  world.logins.issueTokens(demo.id);
  control.enableMinimalMode(1);
  const events: RealtimeEvent[] = [];
  world.onEvent(event => events.push(...control.realtime.rewriteEvent(event)));
  world.hubs.leave(hub, demo.id);
  world.hubs.join(hub, demo);
  entries.join(demo, demo.id);
  // Joining the hub again adds no entry here, because `EVENTS` lists only `hub_left` for hubs.
  expect(events.filter(({event}) => /^hub|Created/.test(event))).toEqual([
    expect.objectContaining({event: 'hub_left', message: {entity: {guid: hub.id}}}),
    expect.objectContaining({message: {entity: {id: expect.any(String), championship: {id}}}}),
  ]);
});
