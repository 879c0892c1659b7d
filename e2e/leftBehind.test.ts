/*
 * Checks that nothing stays behind: no data of a player after signing out, and no timers,
 * connections or listeners after long use. Both tests record a baseline, use many screens, sign
 * out by dispatching to the app's store, and compare. The first compares the store's state, the
 * page's text and the local storage; the second compares the lines that `getOpenResources`
 * reports. `expectNothingLeft` repeats a check, because cleaning up may take a moment.
 */
import type {Page, Route} from 'playwright-core';
import type {AppStore} from '#/app/createAppStore';
import {roomIds} from '#sandbox/world/chatRooms';
import {toUserRef} from '#sandbox/world/feed/item';
import {GAMES, getPlayerId, TEAMS} from '#sandbox/world/story';
import {stageMatch} from '../tests/stageMatch';
import {getOpenResources, RESOURCES_PROBE} from './probes';
import {
  openApp,
  openAppAs,
  openRoute,
  press,
  sandbox,
  see,
  seeButton,
  seeNoMore,
  signIn,
  tap,
} from './setup';

/**
 * This global exists in the page, not in the test's process, so it can be used only inside
 * functions passed to `page.evaluate`.
 */
declare const zelvanRemoteControl: {store: AppStore};

const [DEMO, JUN] = [getPlayerId('demo'), getPlayerId('Jun')];
const TEAM = {channelId: roomIds.team(TEAMS.fiveAlive.id), channelType: 'TEAM'};

const getTextField = (page: Page) => page.getByRole('textbox').filter({visible: true}).last();
/**
 * The state leaves the page as a string. Fields that are undefined drop out, so they can't cause a
 * difference later.
 */
const getSerializedState = (page: Page) =>
  page.evaluate(() => JSON.stringify(zelvanRemoteControl.store.getState()));

/** Signs the player out, as if the login had been revoked on another device. */
async function endLogin(page: Page): Promise<void> {
  await page.evaluate(() => zelvanRemoteControl.store.dispatch({type: 'UNAUTH'}));
  await seeButton(page, 'Login');
}

/** Repeats `find` until its result is empty. After a minute, fails with what is still there. */
async function expectNothingLeft(find: () => Promise<string[]>): Promise<void> {
  // The limit uses the clock of the test's process, which the fast-forwarded clock of the page
  // doesn't touch.
  const end = Date.now() + 60_000;
  let remaining = await find();
  while (remaining.length > 0 && Date.now() < end) remaining = await find();
  expect(remaining).toEqual([]);
}

// Silences the scripted players and resets the chat connections and the reply delay, so that the
// messages in a test are the ones it sends itself.
beforeEach(() => {
  sandbox.world.chats.scriptedPlayers.isEnabled = false;
  sandbox.chat.dropConnections();
  sandbox.world.feed.replyDelay = undefined;
});

test('a second player on the same phone sees no data of the first', async () => {
  const {world, control, chat} = sandbox;
  const newPhone = await openApp();
  await seeButton(newPhone, 'Login');
  // The state of an app that nobody has signed in to is the measure for what may remain after
  // signing out.
  const initialState = JSON.parse(await getSerializedState(newPhone));
  await newPhone.close();

  const page = await openAppAs('demo');
  await tap(page, GAMES.drift.name);
  await openRoute(page, 'GlobalSearch');
  await page.getByPlaceholder('Search').fill('five alive');
  await tap(page, 'Five Alive');
  await see(page, 'Invite players');

  // The post has to fail, so that its text stays on the phone as unsent.
  control.addFault({method: 'POST', path: '/post/v1/posts', status: 503});
  await openRoute(page, 'CreatePost');
  await getTextField(page).fill('A private post');
  await press(page, 'Post');
  await see(page, /the post could not be created/);

  await openRoute(page, 'Messages', {channelId: JUN, channelType: 'USER'});
  await page.getByTestId('message').first().waitFor();
  // Keeps the chat disconnected for ten minutes, so the next message can't be sent and stays on
  // the phone.
  chat.dropConnections(600_000);
  await getTextField(page).fill('A private message');
  await press(page, 'Send');
  await getTextField(page).fill('A private draft');
  // The draft has to be stored before the test goes on, or its later absence would prove nothing.
  await page.waitForFunction(() => Object.values(localStorage).join().includes('private draft'));

  // From here on, hold back the first player's requests until the test releases them.
  const heldRoutes: Route[] = [];
  let isHolding = true;
  await page.route(/\/v\d\//, route => (isHolding ? heldRoutes.push(route) : route.continue()));
  const releaseRoutes = (routes: Route[]) =>
    Promise.all(
      routes.map(async route => {
        // Waits for the response as well, so that the app has been given the late answer before
        // the next check.
        await route.continue();
        await route.request().response();
      }),
    );
  // Makes sure that at least one request is under way to be held back.
  await Promise.all([page.waitForRequest(/\/v\d\//), openRoute(page, 'Notifications')]);
  for (const route of ['Teams', 'Hubs', 'Matches', 'Missions'] as const) {
    await openRoute(page, route);
    // One frame lets the screen render and send its requests before the next screen replaces it.
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  await openRoute(page, 'Account');
  await press(page, 'Delete Account');
  await getTextField(page).fill('A private password');

  await endLogin(page);
  // Holding ends after the sign-out, so requests that the first player's screens started are still
  // among the held ones.
  isHolding = false;
  chat.dropConnections();
  await seeNoMore(page, 'Delete Account');
  // Half of the answers arrive while nobody is signed in, the others after the next player's
  // login. Of five requests, numbers 0, 2 and 4 go now, and 1 and 3 later.
  await releaseRoutes(heldRoutes.filter((_, i) => i % 2 === 0));
  // Two slices may differ, because they don't contain a player's data: the progress of the app's
  // start and the state of the rating prompt.
  const {init, appRate} = initialState;
  const remaining = JSON.parse(await getSerializedState(page));
  // Unsent texts are kept, but only for the player who has written them.
  const {drafts, localMessages, messageDraft, owner} = remaining;
  const unsentTexts = {drafts, localMessages, messageDraft, owner};
  expect(JSON.stringify(unsentTexts)).toMatch(/A private message.*A private draft/);
  // The named slices are replaced on one side or the other, so everything else must equal the
  // untouched state exactly.
  expect({...remaining, init, appRate}).toEqual({...initialState, ...unsentTexts});

  await signIn(page, 'newcomer');
  await seeButton(page, GAMES.pubgMobile.name);
  await releaseRoutes(heldRoutes.filter((_, i) => i % 2 === 1));
  // Sent to the first player while the newcomer uses the phone. It would show up if the old
  // subscription were still alive.
  world.chats.sendMessage(JUN, {id: DEMO, isRoom: false}, {body: 'A private answer'});
  world.activities.notify();
  // Once this later message has arrived, the first player's message would have arrived too.
  world.chats.sendMessage(JUN, {id: getPlayerId('newcomer'), isRoom: false}, {body: 'Welcome!'});
  await page.getByRole('tab', {name: /Chats/}).click();
  await see(page, 'Welcome!');

  // Wait, because the app collects changes for a quarter of a second before it stores them.
  await page.waitForFunction(() => !Object.values(localStorage).join().includes('A private'));
  const allStoredText = [
    await getSerializedState(page),
    await page.evaluate(() => document.body.textContent + JSON.stringify(localStorage)),
  ].join();
  const traces = ['A private', 'Thanks for the carry', world.demoPlayer.email, TEAM.channelId];
  expect(traces.filter(trace => allStoredText.includes(trace))).toEqual([]);
  // The unsent message must not go out once the phone is online again, neither under the first
  // player's name nor, as the next check shows, under the newcomer's.
  expect(JSON.stringify(world.chats.getMessages(JUN, {id: DEMO, isRoom: false}))).not.toContain(
    'A private message',
  );
  expect(world.chats.getMessages(JUN, {id: getPlayerId('newcomer'), isRoom: false})).toHaveLength(
    1,
  );
});

const ROUNDS = 6;
/**
 * Six rounds share the hour, which makes 600,000 ms or ten minutes each.
 */
const ROUND_MS = 3_600_000 / ROUNDS;

/** Returns the lines that `now` contains more often than `before`, by more than `tolerance`. */
function findGrown(before: string[], now: string[], tolerance: number): string[] {
  const count = (lines: string[], line: string) => lines.filter(other => other === line).length;
  // With a tolerance of 1, a line found once before and three times now is returned, since 3 is
  // more than 1 + 1. It is returned three times, once for each occurrence.
  return now.filter(line => count(now, line) > count(before, line) + tolerance);
}

test('an hour of chat, feed and matches leaks no timers, subscriptions or listeners', async () => {
  const {world, control, chat} = sandbox;
  const page = await openApp('/', {clockAheadMs: 0, initScript: RESOURCES_PROBE});
  // Without a kind, every line starts with the empty prefix, so all are returned.
  const getResources = async (kind = '') =>
    (await getOpenResources(page)).filter(line => line.startsWith(kind));
  await seeButton(page, 'Login');
  // Holds only listeners. The final check compares all kinds with it, so any timer or connection
  // that is still open after signing out counts as grown.
  const linesAtLogin = await getResources('listener');
  await signIn(page);
  await page.getByRole('tab').first().waitFor();

  async function playRound(round: number): Promise<void> {
    await openRoute(page, 'Messages', TEAM);
    await getTextField(page).fill(`Ready for round ${round}?`);
    await press(page, 'Send');
    const room = {id: TEAM.channelId, isRoom: true};
    world.chats.sendTyping(JUN, room);
    world.chats.sendMessage(JUN, room, {body: `Round ${round} it is`});
    await page.getByTestId('message').getByText(`Round ${round} it is`).waitFor();

    const post = world.feed.publish({author: toUserRef(JUN), body: `Round ${round} was ours`});
    await openRoute(page, 'Post', {id: post.id, feedId: `${DEMO}_user`});
    await getTextField(page).fill(`Well played, ${round}`);
    await press(page, 'Send');
    await seeButton(page, 'Comment, 1');

    const matchId = stageMatch(world, 'ONGOING', {mode: GAMES.siege});
    await openRoute(page, 'Matchroom', {matchId});
    await see(page, 'Ongoing');
    // The condition does the work: each call moves the match one step on, until it is finished.
    while (world.matches.advance(matchId) !== 'FINISHED');
    await see(page, 'Finished');

    await openRoute(page, 'Home');
    control.realtime.dropConnections();
    chat.dropConnections();
    // The sandbox's clock and the page's clock move by the same step, so that times from the
    // server still fit those in the app.
    world.clockOffsetMs += ROUND_MS;
    await page.clock.fastForward(ROUND_MS);
  }

  // The first round also starts timers that are meant to run until the player signs out.
  await playRound(0);
  const linesAfterFirstRound = await getResources('Timeout');
  // The baseline was taken after round 0, and six rounds follow. A timer leaked in each adds six
  // lines, more than the tolerance of 6 - 2 = 4 below, while a few short timers stay within it.
  for (let round = 1; round <= ROUNDS; round++) await playRound(round);

  // Short timers may run at any moment. A leak adds a timer in every round.
  await expectNothingLeft(async () =>
    findGrown(linesAfterFirstRound, await getResources('Timeout'), ROUNDS - 2),
  );
  await expectNothingLeft(async () => {
    const bindings = await getResources('binding');
    // With no binding at all, the app has not reconnected yet. The placeholder keeps the check
    // repeating, as an empty list would pass at once.
    return bindings.length > 0 ? bindings.filter(line => !line.includes(DEMO)) : ['no connection'];
  });

  await endLogin(page);
  await expectNothingLeft(async () => {
    // Each attempt moves the page's clock on by a second, so that timers which are about to end
    // can run out.
    await page.clock.fastForward(1000);
    return findGrown(linesAtLogin, await getResources(), 0);
  });
});
