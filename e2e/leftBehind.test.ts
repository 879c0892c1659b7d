import type {Page, Route} from 'playwright-core';
import type {AppStore} from '#/app/createAppStore';
import {roomIds} from '#sandbox/world/chatRooms';
import {user} from '#sandbox/world/feed/item';
import {GAMES, playerId, TEAMS} from '#sandbox/world/story';
import {stageMatch} from '../tests/matches';
import {
  openApp,
  openAs,
  openRoute,
  press,
  sandbox,
  see,
  seeButton,
  seeNoMore,
  signIn,
  tap,
} from './phone';
import {HOLDINGS_PROBE, holdings} from './probes';

declare const zelvanRemoteControl: {store: AppStore};

const [DEMO, JUN] = [playerId('demo'), playerId('Jun')];
const TEAM = {channelId: roomIds.team(TEAMS.fiveAlive.id), channelType: 'TEAM'};

const field = (page: Page) => page.getByRole('textbox').filter({visible: true}).last();
const stateOf = (page: Page) =>
  page.evaluate(() => JSON.stringify(zelvanRemoteControl.store.getState()));

/** As when the login is ended elsewhere: in the middle of whatever the player is doing. */
async function endLogin(page: Page): Promise<void> {
  await page.evaluate(() => zelvanRemoteControl.store.dispatch({type: 'UNAUTH'}));
  await seeButton(page, 'Login');
}

/** Asks until nothing is left, and fails with what stays. */
async function expectNone(find: () => Promise<string[]>): Promise<void> {
  const end = Date.now() + 60_000;
  let left = await find();
  while (left.length > 0 && Date.now() < end) left = await find();
  expect(left).toEqual([]);
}

beforeEach(() => {
  sandbox.world.chats.scripts.isOn = false;
  sandbox.chat.drop();
  sandbox.world.feed.answerDelay = undefined;
});

test('a second player on the phone finds nothing of the first', async () => {
  const {world, control, chat} = sandbox;
  const newPhone = await openApp();
  await seeButton(newPhone, 'Login');
  const untouched = JSON.parse(await stateOf(newPhone));
  await newPhone.close();

  const page = await openAs('demo');
  await press(page, GAMES.drift.name);
  await openRoute(page, 'GlobalSearch');
  await page.getByPlaceholder('Search').fill('five alive');
  await tap(page, 'Five Alive');
  await see(page, 'Invite players');

  control.fail({method: 'POST', path: '/post/v1/posts', status: 503});
  await openRoute(page, 'CreatePost');
  await field(page).fill('A private post');
  await press(page, 'Post');
  await see(page, /the post could not be created/);

  await openRoute(page, 'Messages', {channelId: JUN, channelType: 'USER'});
  await page.getByTestId('message').first().waitFor();
  chat.drop(600_000);
  await field(page).fill('A private message');
  await press(page, 'Send');
  await field(page).fill('A private draft');
  await page.waitForFunction(() => Object.values(localStorage).join().includes('private draft'));

  // From here on the first player's calls are under way until the test lets them arrive.
  const held: Route[] = [];
  let isHolding = true;
  await page.route(/\/v\d\//, route => (isHolding ? held.push(route) : route.continue()));
  const arrive = (routes: Route[]) =>
    Promise.all(
      routes.map(async route => {
        await route.continue();
        await route.request().response();
      }),
    );
  await Promise.all([page.waitForRequest(/\/v\d\//), openRoute(page, 'Notifications')]);
  for (const route of ['Teams', 'Hubs', 'Matches', 'Missions'] as const) {
    await openRoute(page, route);
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  await openRoute(page, 'Account');
  await press(page, 'Delete Account');
  await field(page).fill('A private password');

  await endLogin(page);
  isHolding = false;
  chat.drop();
  await seeNoMore(page, 'Delete Account');
  await arrive(held.filter((_, i) => i % 2 === 0));
  // How far the process has come belongs to the phone. The question about the app begins anew.
  const {init, appRate} = untouched;
  const left = JSON.parse(await stateOf(page));
  // What the player has written waits, for them alone.
  const {drafts, localMessages, messageDraft, owner} = left;
  const written = {drafts, localMessages, messageDraft, owner};
  expect(JSON.stringify(written)).toMatch(/A private message.*A private draft/);
  expect({...left, init, appRate}).toEqual({...untouched, ...written});

  await signIn(page, 'newcomer');
  await seeButton(page, GAMES.ember.name);
  await arrive(held.filter((_, i) => i % 2 === 1));
  world.chats.post(JUN, {id: DEMO, isRoom: false}, {body: 'A private answer'});
  world.activities.happen();
  // What the second player is sent later has arrived, so the first one's would have.
  world.chats.post(JUN, {id: playerId('newcomer'), isRoom: false}, {body: 'Welcome!'});
  await page.getByRole('tab', {name: /Chats/}).click();
  await see(page, 'Welcome!');

  const onThePhone = [
    await stateOf(page),
    await page.evaluate(() => document.body.textContent + JSON.stringify(localStorage)),
  ].join();
  const traces = ['A private', 'Thanks for the carry', world.demoPlayer.email, TEAM.channelId];
  expect(traces.filter(trace => onThePhone.includes(trace))).toEqual([]);
  expect(JSON.stringify(world.chats.messagesOf(JUN, {id: DEMO, isRoom: false}))).not.toContain(
    'A private message',
  );
  expect(world.chats.messagesOf(JUN, {id: playerId('newcomer'), isRoom: false})).toHaveLength(1);
});

const ROUNDS = 6;
const ROUND_MS = 3_600_000 / ROUNDS;

/** The lines that are there more often than before, by more than so many times. */
function grown(before: string[], now: string[], slack: number): string[] {
  const count = (lines: string[], line: string) => lines.filter(other => other === line).length;
  return now.filter(line => count(now, line) > count(before, line) + slack);
}

test('an hour of chat, feed and matches leaves no timer, binding or listener behind', async () => {
  const {world, control, chat} = sandbox;
  const page = await openApp('/', {clockAheadMs: 0, probe: HOLDINGS_PROBE});
  const held = async (kind = '') => (await holdings(page)).filter(line => line.startsWith(kind));
  await seeButton(page, 'Login');
  const atLogin = await held('listener');
  await signIn(page);
  await page.getByRole('tab').first().waitFor();

  async function play(round: number): Promise<void> {
    await openRoute(page, 'Messages', TEAM);
    await field(page).fill(`Ready for round ${round}?`);
    await press(page, 'Send');
    const room = {id: TEAM.channelId, isRoom: true};
    world.chats.type(JUN, room);
    world.chats.post(JUN, room, {body: `Round ${round} it is`});
    await page.getByTestId('message').getByText(`Round ${round} it is`).waitFor();

    const post = world.feed.write({author: user(JUN), body: `Round ${round} was ours`});
    await openRoute(page, 'Post', {id: post.id, feedId: `${DEMO}_user`});
    await field(page).fill(`Well played, ${round}`);
    await press(page, 'Send');
    await seeButton(page, 'Comment, 1');

    const matchId = stageMatch(world, 'ONGOING', {mode: GAMES.siege});
    await openRoute(page, 'Matchroom', {matchId});
    await see(page, 'Ongoing');
    while (world.matches.advance(matchId) !== 'FINISHED');
    await see(page, 'Finished');

    await openRoute(page, 'Home');
    control.realtime.drop();
    chat.drop();
    world.clockOffsetMs += ROUND_MS;
    await page.clock.fastForward(ROUND_MS);
  }

  // The first round starts what lasts as long as the login.
  await play(0);
  const atFirst = await held('Timeout');
  for (let round = 1; round <= ROUNDS; round++) await play(round);

  // Short waits come and go; what each round leaves behind is there six times more.
  await expectNone(async () => grown(atFirst, await held('Timeout'), ROUNDS - 2));
  await expectNone(async () => {
    const bindings = await held('binding');
    return bindings.length > 0 ? bindings.filter(line => !line.includes(DEMO)) : ['no connection'];
  });

  await endLogin(page);
  await expectNone(async () => {
    await page.clock.fastForward(1000);
    return grown(atLogin, await held(), 0);
  });
});
