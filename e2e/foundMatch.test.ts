/*
 * Follows players from a queue into a match and through its stages, mostly by what the app shows.
 * A test opens the app, joins a queue with a sandbox command, has the sandbox make a match, and
 * then moves that match on by hand. All delays but the check-in's are frozen, so a screen that
 * changes by itself can only come from the check-in or from the app. The sandbox and its numbered
 * queues are shared between the tests.
 */
import type {Page} from 'playwright-core';
import {EDGE_CASE_PLAYERS, getPlayerId, makeId, POSTS} from '#sandbox/world/story';
import {getByTextOrLabel} from './pageActions';
import {
  openAppAs,
  openRoute,
  press,
  runSandboxCommand,
  sandbox,
  see,
  seeNoMore,
  tap,
} from './setup';

const MINUTE_MS = 60_000;
const HALF_A_MINUTE_MS = 30_000;
/**
 * One hour, far longer than the 118 seconds of a check-in. The value is finite, so a delay set to
 * it is long but not endless.
 */
const NEVER = 60 * MINUTE_MS;

/** The longest time that countdowns show in seconds alone. Busy machines need much time. */
const CHECK_IN_MS = 118_000;
/**
 * Matches a bare number from 10 up, such as 118, but neither 9 nor 118s. A check for this pattern
 * therefore has to come before the last ten seconds.
 */
const SECONDS = /^\d{2,3}$/;

/** Only the check-in ends by itself. The tests trigger all other changes of a match. */
const FROZEN_DELAYS = {
  accept: NEVER,
  vote: NEVER,
  voteTurn: NEVER,
  configure: NEVER,
  connect: NEVER,
};

/** The tests use different players, so that a test's match never includes another test's player. */
const getQueuePath = (number: number) => `queues/${makeId(3, number)}`;

/** Opens the app of a player who then joins a queue on another device. */
async function openAppInQueue(
  nickname: string,
  queueNumber: number,
  phone?: Parameters<typeof openAppAs>[1],
): Promise<Page> {
  const page = await openAppAs(nickname, phone);
  await openRoute(page, 'Menu');
  // The app is already open here, so it has to learn about the queue while it runs. The long
  // search leaves it to findMatch to end the waiting.
  await runSandboxCommand(`${getQueuePath(queueNumber)}/join`, {nickname, searchMs: NEVER});
  await see(page, 'Finding match');
  return page;
}

async function findMatch(queueNumber: number): Promise<string> {
  const pace = {...FROZEN_DELAYS, checkIn: CHECK_IN_MS};
  const {id} = await runSandboxCommand<{id: string}>(`${getQueuePath(queueNumber)}/match`, {pace});
  return id;
}

/** Waits for a second in which an endless animation runs, but no script for each of its frames. */
async function waitForCheapAnimation(page: Page): Promise<void> {
  // The handle points to an object that lives in the page, so the wrapped function and the later
  // checks share one counter. Another call on the same page wraps the earlier wrapper and counts
  // separately.
  const requests = await page.evaluateHandle(() => {
    // The first check has no full second behind it. Infinity stays Infinity when incremented, so
    // that check fails and sets the counter to 0 for the next one.
    const counter = {frames: Number.POSITIVE_INFINITY};
    const {requestAnimationFrame} = window;
    window.requestAnimationFrame = callback => {
      counter.frames++;
      return requestAnimationFrame(callback);
    };
    return counter;
  });
  // Playwright runs this function inside the page, so it can use nothing from the test except its
  // arguments.
  const isAnimationCheap = (counter: {frames: number}) => {
    const hasFewFrames = counter.frames < 10;
    counter.frames = 0;
    const isEndless = ({effect}: Animation) => effect?.getTiming().iterations === Infinity;
    // Both conditions are needed, because a page without any animation also requests few frames.
    return hasFewFrames && document.getAnimations().some(isEndless);
  };
  // The interval turns the counter into frames per second. A script that draws each frame on a 60
  // Hz screen would count about 60, well over the limit of 10.
  await page.waitForFunction(isAnimationCheap, requests, {polling: 1000});
}

const advanceMatch = (matchId: string) => runSandboxCommand(`matches/${matchId}/advance`);

test.each([
  [0, false, 'Mirelle'],
  [10, true, 'Ostrava'],
  [-10, false, 'Velvetine'],
])(
  'a player gets from the queue to a match (clock ahead by %d minutes, reduced motion: %s)',
  async (minutes, hasReducedMotion, nickname) => {
    const page = await openAppInQueue(nickname, 1, {
      clockAheadMs: minutes * MINUTE_MS,
      hasReducedMotion,
    });
    // The waiting time must start near zero even if the phone's clock is wrong: 00:07 matches,
    // 10:07 does not. The last digit excludes 00:00, so the timer must also have moved.
    await see(page, /^0[01]:\d[1-9]$/);

    // The check-in must replace any open sheet.
    await page.getByText('Developer Menu').click();
    await page.getByText('ActionSheet', {exact: true}).click();
    await press(page, 'Open action sheet with icons');
    await see(page, 'What next?');

    const matchId = await findMatch(1);
    await seeNoMore(page, 'What next?');
    await see(page, SECONDS);
    // Closing the check-in does not decline the match. It stays available as "Match ready", with a
    // countdown such as 95s, and can be accepted from there.
    await press(page, 'Close');
    await see(page, 'Match ready');
    await see(page, /^\d{2,3}s$/);
    await press(page, 'Accept');
    // A press on this text opens the check-in again, which brings back the countdown without the
    // "s".
    await page.getByText('Waiting for players to accept (1/10)').click();
    await see(page, SECONDS);

    // Only one of ten players has accepted, so the match would not go on without this command.
    // Each further call moves it one stage, and the app must follow before the next call.
    await advanceMatch(matchId);
    await seeNoMore(page, SECONDS);
    await press(page, 'Close');
    await see(page, 'Match voting');
    await advanceMatch(matchId);
    await see(page, 'Configuring match');
    await advanceMatch(matchId);
    await see(page, 'Time to connect');
    await see(page, /^0[34]:\d\d$/);
    await advanceMatch(matchId);
    await see(page, 'Ongoing match');
    await advanceMatch(matchId);
    await seeNoMore(page, 'Ongoing match');
  },
);

test('animations run without scripts while a player waits, because they would drain the battery', async () => {
  const page = await openAppInQueue('Tilde', 3);
  await waitForCheapAnimation(page);
  await openRoute(page, 'Storybook', {screen: 'Controls'});
  // Attached is enough here, because the element may be outside the visible part of the page. The
  // matchroom below waits for a visible one.
  await page.getByRole('progressbar').waitFor({state: 'attached'});
  await waitForCheapAnimation(page);

  const matchId = await findMatch(3);
  await press(page, 'Accept');
  await page.getByLabel('Waiting for players to accept (1/10)').waitFor();
  await waitForCheapAnimation(page);

  // Each command is awaited before the state is read again, so the loop cannot overshoot while a
  // step is still under way.
  while (sandbox.world.matches.get(matchId).state !== 'CONFIGURING') await advanceMatch(matchId);
  await openRoute(page, 'Matchroom', {matchId});
  await page.getByRole('progressbar').waitFor();
  await waitForCheapAnimation(page);
});

test('a check-in continues after a restart, and the player stays in the queue if somebody declines', async () => {
  const page = await openAppInQueue('Harrow', 3);
  const matchId = await findMatch(3);
  await see(page, SECONDS);
  await page.reload();
  await press(page, 'Accept');
  await page.getByLabel('Waiting for players to accept (1/10)').waitFor();

  await runSandboxCommand(`matches/${matchId}/decline`);
  // The player had already accepted, so the app must go from the check-in back to the queue
  // without a press.
  await see(page, 'Finding match');
  await press(page, 'Leave queue');
  await seeNoMore(page, 'Finding match');
});

test('a check-in closes automatically when its time is over', async () => {
  const page = await openAppInQueue('Ilmari', 3, {clockAheadMs: 0});
  const matchId = await findMatch(3);
  // Stop the phone's clock shortly before the end, because a busy machine could miss that moment.
  const shortlyBeforeEnd = await getByTextOrLabel(page, SECONDS).evaluate(
    ({textContent}) => Date.now() + (Number(textContent) - 5) * 1000,
  );
  await page.clock.pauseAt(shortlyBeforeEnd);
  await see(page, /^[1-7]$/);
  await page.clock.resume();
  // Only the phone's clock has jumped. The sandbox still has most of its 118 seconds left, so the
  // match has to be ended there separately.
  sandbox.world.matches.cancel(matchId);
  await seeNoMore(page, /Match ready|Finding match/);
  await see(page, 'Ilmari');
});

test('the check-in has its full time even if the phone’s clock was changed in the queue', async () => {
  const page = await openAppInQueue('Oona', 4, {clockAheadMs: 0});
  // A countdown that trusted the phone's clock would have 118 - 600 = -482 seconds left and be
  // over at once.
  await page.clock.setSystemTime(Date.now() + 10 * MINUTE_MS);
  await findMatch(4);
  await see(page, SECONDS);
  await press(page, 'Accept');
  await page.getByRole('img', {name: 'Waiting for players to accept (1/10)'}).waitFor();
});

test('a full-screen video closes when a match is found', async () => {
  const page = await openAppInQueue('Brannoc', 4);
  await page.getByText('Developer Menu').click();
  await page.getByText('Videos', {exact: true}).click();
  await page.getByRole('button', {name: 'Play'}).first().click();
  // The promise is awaited, so the video fills the screen before the match is found. Otherwise the
  // check below could pass without testing anything.
  await page.locator('video').evaluate(video => video.requestFullscreen());
  await findMatch(4);
  await page.waitForFunction(() => !document.fullscreenElement);
  await press(page, 'Accept');
});

test('the queue bar covers no friends in the list, and a found match closes the stats of a post', async () => {
  const page = await openAppInQueue('demo', 4);
  await page.getByRole('tab', {name: 'Friends'}).click();
  // This tap is the check for the queue bar: the profile opens only if the tap reaches the
  // friend's row.
  await tap(page, EDGE_CASE_PLAYERS.arabic);
  await see(page, 'Send Message');
  await openRoute(page, 'Post', {id: POSTS.clutch.id, feedId: `${getPlayerId('demo')}_user`});
  await page.getByTestId('postOptions').click();
  await tap(page, 'Post stats');
  await see(page, 'Clicks');
  await findMatch(4);
  await press(page, 'Accept');
});

test('a match that was found while the phone was offline can still be accepted', async () => {
  const page = await openAppInQueue('dusklight', 4, {clockAheadMs: 0});
  await page.context().setOffline(true);
  const matchId = await findMatch(4);
  // Moves the phone's clock and its timers by 30 seconds without waiting that long. The app must
  // still show the queue, as it cannot know about the match yet.
  await page.clock.runFor(HALF_A_MINUTE_MS);
  await see(page, 'Finding match');

  await page.context().setOffline(false);
  await see(page, SECONDS);
  await press(page, 'Accept');
  await advanceMatch(matchId);
  await seeNoMore(page, SECONDS);
  await press(page, 'Close');
  await see(page, 'Match voting');
});

test('the number of accepted players is updated for the others in the match', async () => {
  const [first, second] = await Promise.all([
    openAppInQueue('Saffi', 1),
    openAppInQueue('Marrow', 1),
  ]);
  await findMatch(1);
  await press(first, 'Accept');
  await first.getByLabel('Waiting for players to accept (1/10)').waitFor();
  await press(second, 'Accept');
  // Nothing was pressed on the first phone in between, so the new number must have come from the
  // server.
  await first.getByLabel('Waiting for players to accept (2/10)').waitFor();
});
