import type {Locator, Page} from 'playwright-core';
import {TAKEN_NAME} from '#sandbox/world/gameAccounts';
import {CHILD_GAMES, PARENT_GAME} from '#sandbox/world/games';
import {EDGE_CASE_PLAYERS, GAMES, getPlayerId, HUBS} from '#sandbox/world/story';
import {openWindowBeforeResponse, repeatUntil, waitUntilClosed} from './pageActions';
import {
  openAppAs,
  openMenu,
  openRoute,
  press,
  runSandboxCommand,
  sandbox,
  see,
  seeButton,
  seeNoMore,
  tap,
} from './setup';

const openPlatformPage = (page: Page) =>
  openWindowBeforeResponse(page, /\/platforms\/steam\/register/, () => press(page, 'Join hub'));

test('a new player links one game by signing in to its platform, and child games with a form', async () => {
  const page = await openAppAs(EDGE_CASE_PLAYERS.empty);
  sandbox.control.addFault({path: '/queue/v1/queue/hub', status: 400, times: 9});
  await openRoute(page, 'Hub', {id: HUBS.evening.id});
  await seeButton(page, 'Join hub');
  await seeButton(page, 'Retry');
  sandbox.control.clearFaults();
  await press(page, 'Retry');
  await see(page, 'Affects ELO');
  sandbox.control.addFault({path: '/account-integration/v1/platforms/steam/register', status: 400});
  await waitUntilClosed(await openPlatformPage(page));
  const cancelled = await openPlatformPage(page);
  await seeButton(cancelled, 'Sign in');
  await cancelled.close();

  const refused = page.waitForEvent('dialog');
  await press(await openPlatformPage(page), 'Sign in with a private profile');
  expect((await refused).message()).toContain('Set your steam account settings to public');
  await (await refused).dismiss();

  const linked = page.waitForResponse(/games\/cs2\/register/);
  await press(await openPlatformPage(page), 'Sign in');
  await linked;
  // Players who had no linked game before must press the button again to join the hub.
  await press(page, 'Join hub');
  await see(page, 'Participant');

  await openRoute(page, 'NestedRegistration', {gameId: PARENT_GAME.id});
  for (const [index, {shortName}] of CHILD_GAMES.entries()) {
    const typeName = (name: string) => page.getByLabel('Name in the game').fill(name);
    const connect = async () => {
      // The second game asks the player to confirm the link in the game itself.
      const opened = index === 1 ? page.waitForEvent('popup') : undefined;
      await press(page, 'Connect');
      if (opened) await press(await opened, 'Yes');
    };
    await tap(page, shortName);
    await typeName('x');
    await press(page, 'Connect');
    await see(page, 'Name in the game: A name has 3 to 24 characters');
    await typeName(TAKEN_NAME);
    await connect();
    await see(page, /already connected to another ZELVAN user/);
    await typeName('Newcomer');
    await connect();
    await seeNoMore(page, 'Name in the game');
  }
  await seeNoMore(page, 'Register');
  const {games} = sandbox.world.getPlayer(getPlayerId(EDGE_CASE_PLAYERS.empty));
  expect(Object.keys(games)).toEqual(['cs2', ...CHILD_GAMES.map(({id}) => id)]);
});

test('linking a game on a screen above a hub does not join the hub', async () => {
  delete sandbox.world.demoPlayer.games[GAMES.pubgMobile.id];
  const page = await openAppAs();
  const screensBelow = [{name: 'Hub', params: {id: HUBS.pubgMobileCommunity.id}}];
  const params = {gameId: GAMES.pubgMobile.id, isReconnect: false};
  await openRoute(page, 'ManualRegistration', params, screensBelow);
  await page.getByLabel('Name in the game').fill('Demo');
  await page.getByLabel('Player number').fill('1234567');
  await press(page, 'Connect');
  await see(page, 'Game registered');
  await press(page, 'Join hub');
  await page.getByTestId('queueButton').waitFor();
});

/** Waits until the element's top edge is at the given height of the window. */
const waitForTop = async (element: Locator, top: number, tolerance = 1) =>
  element
    .page()
    .waitForFunction(
      ([node, wanted, maxDistance]) =>
        Math.abs((node?.getBoundingClientRect().top ?? 0) - wanted) < maxDistance,
      [await element.elementHandle(), top, tolerance] as const,
    );

test('a press on "Chat" does not leave the queue whose bar has just appeared there', async () => {
  const page = await openAppAs('demo', {clockAheadMs: 0});
  await openRoute(page, 'Hub', {id: HUBS.emberNights.id});
  await seeButton(page, 'Play');
  const drawer = page.getByTestId('chatDrawer');
  await waitForTop(drawer, 844 - 72);
  // Stop the clock before the bar appears, because a busy machine would press too late.
  await page.clock.pauseAt(Date.now() + 5000);
  await press(page, 'Play');
  await see(page, 'Finding match');
  await page.clock.runFor(200);
  // The bar's button is now at the right end of the place where "Chat" was.
  await page.mouse.click(356, 844 - 32);
  await page.clock.resume();
  await tap(page, 'Chat');
  await waitForTop(drawer, 422);
  await see(page, 'Finding match');
  await page.getByTestId('cancelPress').click();
  await seeNoMore(page, 'Finding match');
});

test('a double tap on a button that opens a hub does not also join its queue', async () => {
  const {id} = HUBS.pubgMobileCommunity;
  const {hubs} = sandbox.world;
  hubs.join(hubs.get(id), sandbox.world.getPlayerByNickname('Jun'));
  const page = await openAppAs('Jun', {clockAheadMs: 0});
  // Load the hub first, so that its button appears immediately when the hub is opened again.
  await openRoute(page, 'Hub', {id});
  const queueButton = page.getByTestId('queueButton');
  await queueButton.waitFor();
  const {x = 0, y = 0} = (await queueButton.boundingBox()) ?? {};
  await openRoute(page, 'CurrentGame', {id: GAMES.pubgMobile.id});
  const openButton = page.getByRole('button', {name: 'Play', exact: true});
  await openButton.hover();
  await page.mouse.wheel(0, ((await openButton.boundingBox())?.y ?? 0) - y);
  await waitForTop(openButton, y);

  const writes: string[] = [];
  page.on('request', request => {
    if (request.method() === 'POST' && request.url().includes('/queue/'))
      writes.push(request.url());
  });
  const tapButton = () => page.touchscreen.tap(x + 20, y + 20);
  // Stop the clock, because a busy machine could delay the second tap.
  await page.clock.pauseAt(Date.now() + 10_000);
  await tapButton();
  await queueButton.waitFor();
  await page.clock.runFor(300);
  await tapButton();
  await page.clock.runFor(1000);
  expect(writes).toEqual([]);
  await tapButton();
  await see(page, 'Finding match');
  expect(writes).toHaveLength(1);
});

test('a member opens the leaderboards, drags the chat open above the queue bar, and leaves', async () => {
  const page = await openAppAs();
  await openMenu(page);
  await tap(page, 'Hubs');
  sandbox.control.addFault({path: '/leaderboard/v1/ranking', status: 400});
  await tap(page, HUBS.openLeague.name);
  await press(page, 'Retry');
  await see(page, /^\d+(st|nd|rd|th)$/);
  await page.mouse.move(350, 600);
  await page.mouse.down();
  await page.mouse.move(50, 600, {steps: 10});
  await page.mouse.up();
  const nextPage = page.waitForResponse(/ranking.*offset=20/);
  await page.mouse.move(200, 600);
  // Keep scrolling, because the list on the next tab may have no rows yet.
  await repeatUntil(() => page.mouse.wheel(0, 2000), nextPage);

  const [queue] = sandbox.world.queues.getQueuesByEntity(HUBS.openLeague.id);
  await runSandboxCommand(`queues/${queue?.id}/join`, {nickname: 'demo', searchMs: 3_000_000});
  const drawer = page.getByTestId('chatDrawer');
  await waitForTop(drawer, 844 - 64 - 72);
  await drawer.hover({position: {x: 100, y: 30}});
  await page.mouse.down();
  await page.mouse.move(100, 500, {steps: 40});
  await waitForTop(drawer, 485, 30);
  // Drag the drawer back and open it with a press, because a busy machine is too slow for a flick.
  await page.mouse.move(100, 600, {steps: 10});
  await page.mouse.up();
  await waitForTop(drawer, 844 - 64 - 72);
  await tap(page, 'Chat');
  await waitForTop(drawer, 422);
  await page.getByPlaceholder(/^Message /).fill('Anybody up for one?');
  await press(page, 'Send');
  await see(page, 'Anybody up for one?');
  // Dragging the messages must not move the drawer.
  await page.mouse.move(100, 560);
  await page.mouse.down();
  await page.mouse.move(100, 700, {steps: 10});
  await waitForTop(drawer, 422);
  await page.mouse.up();
  await tap(page, 'Chat');
  await waitForTop(drawer, 844 - 64 - 72);

  await page.getByTestId('hubMenu').click();
  // An open sheet hides the rest of the screen from screen readers.
  await page.getByRole('tab').first().waitFor({state: 'detached'});
  await tap(page, 'Leave Hub');
  await press(page, 'Leave');
  await seeButton(page, 'Join hub');
  await see(page, 'Queue requirements');

  // The hub is deleted while its page is open.
  const body = {errors: [{code: 'hub_not_found'}]};
  const path = `/hubs/v1/hub/${HUBS.openLeague.id}`;
  sandbox.control.addFault({path, status: 404, body, times: 9});
  await press(page, 'Join hub');
  await see(page, 'No longer available');
  await seeNoMore(page, 'Queue requirements');
});
