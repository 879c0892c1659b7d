/*
 * Checks what a sandbox answers and pushes after `control.bare(seed)`. The first test asks over
 * HTTP under many seeds and collects the forms of one answer; the second rewords pushed events by
 * hand and looks at what is left. Each test has its own sandbox, so a seed set in one doesn't
 * reach the next.
 */
import {type Sandbox, startSandbox} from './sandbox';
import {HUBS, TOURNAMENTS} from './world/story';
import type {PushedEvent} from './world/world';

let sandbox: Sandbox;
beforeEach(async () => {
  sandbox = await startSandbox();
});
afterEach(() => sandbox.close());

test('a bare platform says that somebody has not joined in any way, but in one for each world', async () => {
  const {world, control, url} = sandbox;
  const {id} = world.demoPlayer;
  const headers = {Authorization: `Bearer ${world.logins.grant(id).access_token}`};
  const path = `/championships/v1/championship/${TOURNAMENTS.nightOpen.id}/subscription/user/${id}`;
  const ask = async () => {
    const answer = await fetch(url + path, {headers});
    // Seven characters hold the status, a space and the start of the body, enough to tell
    // `{"payload":null}` from `{}`.
    return `${answer.status} ${await answer.text()}`.slice(0, 7);
  };
  const answers = new Set<string>();
  for (let seed = 1; seed < 40; seed++) {
    control.bare(seed);
    const answer = await ask();
    expect(await ask()).toBe(answer);
    answers.add(answer);
  }
  const ways = ['200 {"p', '200 {}', '204 ', '400 {"m', '403 {"e', '404 {"e'];
  expect([...answers].sort()).toEqual(ways);
});

test('it pushes only what is sure to come', () => {
  const {world, control} = sandbox;
  const [demo, hub] = [world.demoPlayer, world.hubs.get(HUBS.nightOwls.id)];
  const {id, entries} = world.tournaments.get(TOURNAMENTS.nightOpen.id);
  world.logins.grant(demo.id);
  control.bare(1);
  const pushed: PushedEvent[] = [];
  world.onPush(event => pushed.push(...control.realtime.reword(event)));
  world.hubs.leave(hub, demo.id);
  world.hubs.join(hub, demo);
  entries.join(demo, demo.id);
  // `hub_left` is the one name beginning with `hub` that `PUSHES` lets through, so an event for
  // joining the hub would fail this.
  expect(pushed.filter(({event}) => /^hub|Created/.test(event))).toEqual([
    expect.objectContaining({event: 'hub_left', message: {entity: {guid: hub.id}}}),
    expect.objectContaining({message: {entity: {id: expect.any(String), championship: {id}}}}),
  ]);
});
