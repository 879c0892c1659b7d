/*
 * Checks how the tournament screens keep up with rounds that end while the app is running. The
 * tests open a tournament, end a round with `advance()` on the object that `openTournament`
 * returns, and then watch the page's text or its requests. Waits for requests are created before
 * the action that triggers them, because Playwright reports only what happens after the wait
 * began. Some tests hold a request back through its route to fix the order of events.
 */
import type {Page, Route} from 'playwright-core';
import {interceptNextRequest, repeatUntil} from './pageActions';
import {openAppAs, openRoute, sandbox, see, tap} from './setup';
import {openTournament} from './tournamentActions';

/**
 * Wheel events go to whatever lies under the mouse, so the mouse must be over the list first. The
 * caller's promise is already pending when scrolling starts, so a response to the first turn of
 * the wheel isn't missed.
 */
async function scrollUntil(page: Page, promise: Promise<unknown>) {
  await page.mouse.move(200, 600);
  await repeatUntil(() => page.mouse.wheel(0, 400), promise);
}

test('a player who returns after a round sees the new placements', async () => {
  const page = await openAppAs('demo');
  const tournament = await openTournament(page, 'Knockout 128 II');
  await tap(page, 'Standings');
  await see(page, 'To be decided');
  await scrollUntil(page, page.waitForResponse(/offset=120/));
  await openRoute(page, 'MyTournaments');

  tournament.advance();
  await openTournament(page, 'Knockout 128 II');
  await tap(page, 'Standings');
  await scrollUntil(page, see(page, '33rd - 64th'));
});

test('after a refresh, hidden tabs also load again when they are opened', async () => {
  const page = await openAppAs('demo');
  const {id} = await openTournament(page, 'Winter Cup');
  await tap(page, 'Teams');
  await see(page, 'Paper Tigers');
  await tap(page, 'Rules');

  const refresh = page.waitForResponse(url => url.url().endsWith(`/championship/${id}`));
  sandbox.control.realtime.dropConnections();
  await refresh;
  // Created while "Rules" is open, so the requests from the first visit to "Teams" can't satisfy
  // it.
  const teams = page.waitForRequest(/subscription\?.*offset=0/);
  await tap(page, 'Teams');
  await teams;
});

test('a thousand placements and the end of a round need only a few requests', async () => {
  const page = await openAppAs('demo');
  const calls: string[] = [];
  page.on('request', request => {
    // Counts `/results` and `/results?offset=0`, but not longer paths such as `/results/5`.
    if (/\/results(\?|$)/.test(request.url())) calls.push(request.url());
  });
  const openStandings = async (name: string) => {
    const tournament = await openTournament(page, name);
    await tap(page, 'Standings');
    await see(page, '1st');
    return tournament;
  };
  for (const _ of ['first', 'second', 'third']) {
    await openStandings('Thousand Laps');
    await openRoute(page, 'MyTournaments');
  }
  await openStandings('Thousand Laps');
  await scrollUntil(page, see(page, '257th - 512th'));
  expect(await page.getByText('Show more').filter({visible: true}).count()).toBe(0);
  expect(calls.length).toBeLessThanOrEqual(10);

  // Empties the array in place, because the listener above keeps pushing to this same one.
  calls.length = 0;
  const tournament = await openStandings('Knockout 128 II');
  tournament.advance();
  await scrollUntil(page, see(page, '33rd - 64th'));
  expect(calls.length).toBeLessThanOrEqual(10);
});

test('the end of a round reloads the open standings and the list of ongoing matches', async () => {
  const page = await openAppAs('demo');
  const league = await openTournament(page, 'Alpine 128 II');
  const table = /v2\/ranking\/(?!championship).*offset=0/;
  const firstTableRoute = new Promise<Route>(
    resolve => void interceptNextRequest(page, table, resolve),
  );
  await tap(page, 'Standings');
  // The app must request the table again, because this request was sent before the round ended.
  const slowRoute = await firstTableRoute;
  league.advance();
  await page.waitForTimeout(500);
  // The held request was reported long ago, so continuing it can't fulfil this wait. Only a second
  // request for the table can.
  const tableRequest = page.waitForRequest(table);
  await slowRoute.continue();
  await tableRequest;

  const tournament = await openTournament(page, 'Carousel 128 II');
  await tap(page, 'Matches');
  await see(page, 'VS');
  const matches = page.waitForRequest(/v2\/match\?/);
  tournament.advance();
  await matches;
});

test('the scroll position stays the same when the next page inserts matches into every group', async () => {
  const page = await openAppAs('demo');
  await openTournament(page, 'Carousel 128 I');
  await tap(page, 'Matches');
  // Hold back the response with the next page until the list has stopped moving.
  const nextPageRoute = new Promise<Route>(
    resolve => void page.route(/match\?.*offset=([89]|\d\d)0/, resolve),
  );
  // Offsets from 80 up are held, such as 80 or 120, while 70 still passes. The route stays
  // registered, so further pages are held too and only one gets inserted.
  await scrollUntil(page, nextPageRoute);
  // Scroll away from the end. Otherwise, the browser couldn't scroll further down to keep the
  // position when cards are inserted above.
  await page.mouse.wheel(0, -1000);

  /** Returns the text of the card in the middle of the screen, and the length of the list. */
  const readList = () =>
    page.evaluate(() => {
      const card = document.elementFromPoint(195, 420)?.closest('[role=button]');
      const list = card?.closest('[data-testid=championship]');
      return {card: card?.textContent, length: list?.scrollHeight ?? 0};
    });
  const waitUntilStill = async () => {
    let before = await readList();
    while (true) {
      await page.waitForTimeout(200);
      const now = await readList();
      // Two readings 200 ms apart with the same card count as still.
      if (now.card === before.card) return now;
      before = now;
    }
  };
  const before = await waitUntilStill();
  await (await nextPageRoute).continue();
  // The list must have grown before the cards are compared. Otherwise, the check could pass before
  // anything was inserted.
  while ((await readList()).length <= before.length) await page.waitForTimeout(50);
  expect((await waitUntilStill()).card).toBe(before.card);
});
