import type {Page, Route} from 'playwright-core';
import {openAs, openRoute, sandbox, see, tap} from './phone';
import {keepOn, routeNext} from './player';
import {openTournament} from './tournaments';

async function scrollUntil(page: Page, isThere: Promise<unknown>) {
  await page.mouse.move(200, 600);
  await keepOn(() => page.mouse.wheel(0, 400), isThere);
}

test('who comes back a round later sees the places that were decided meanwhile', async () => {
  const page = await openAs('demo');
  const cup = await openTournament(page, 'Knockout 128 II');
  await tap(page, 'Standings');
  await see(page, 'To be decided');
  await scrollUntil(page, page.waitForResponse(/offset=120/));
  await openRoute(page, 'MyTournaments');

  cup.advance();
  await openTournament(page, 'Knockout 128 II');
  await tap(page, 'Standings');
  await scrollUntil(page, see(page, '33rd - 64th'));
});

test('a refresh renews also the tabs that are not shown, once they are', async () => {
  const page = await openAs('demo');
  const {id} = await openTournament(page, 'Winter Cup');
  await tap(page, 'Teams');
  await see(page, 'Paper Tigers');
  await tap(page, 'Rules');

  const refresh = page.waitForResponse(url => url.url().endsWith(`/championship/${id}`));
  sandbox.control.realtime.drop();
  await refresh;
  const teams = page.waitForRequest(/subscription\?.*offset=0/);
  await tap(page, 'Teams');
  await teams;
});

test('a thousand places come with a few calls, again and again, and so does the end of a round', async () => {
  const page = await openAs('demo');
  const calls: string[] = [];
  page.on('request', request => {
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

  calls.length = 0;
  const cup = await openStandings('Knockout 128 II');
  cup.advance();
  await scrollUntil(page, see(page, '33rd - 64th'));
  expect(calls.length).toBeLessThanOrEqual(10);
});

test('the end of a round renews an open table, and takes its matches from the ongoing ones', async () => {
  const page = await openAs('demo');
  const league = await openTournament(page, 'Alpine 128 II');
  const table = /v2\/ranking\/(?!championship).*offset=0/;
  const early = new Promise<Route>(resolve => void routeNext(page, table, resolve));
  await tap(page, 'Standings');
  // An answer that was asked for before the end doesn't pass for the new table.
  const slow = await early;
  league.advance();
  await page.waitForTimeout(500);
  const renewed = page.waitForRequest(table);
  await slow.continue();
  await renewed;

  const cup = await openTournament(page, 'Carousel 128 II');
  await tap(page, 'Matches');
  await see(page, 'VS');
  const matches = page.waitForRequest(/v2\/match\?/);
  cup.advance();
  await matches;
});

test('what one reads of the matches stays in sight when a page brings some of every group', async () => {
  const page = await openAs('demo');
  await openTournament(page, 'Carousel 128 I');
  await tap(page, 'Matches');
  // One page alone: what comes next waits.
  const later = new Promise<Route>(
    resolve => void page.route(/match\?.*offset=([89]|\d\d)0/, resolve),
  );
  await scrollUntil(page, later);
  // A browser can't scroll beyond the end that the list had before.
  await page.mouse.wheel(0, -1000);

  /** The card in the middle, and how long the list is. */
  const look = () =>
    page.evaluate(() => {
      const card = document.elementFromPoint(195, 420)?.closest('[role=button]');
      const list = card?.closest('[data-testid=championship]');
      return {card: card?.textContent, length: list?.scrollHeight ?? 0};
    });
  const settled = async () => {
    let before = await look();
    while (true) {
      await page.waitForTimeout(200);
      const now = await look();
      if (now.card === before.card) return now;
      before = now;
    }
  };
  const before = await settled();
  await (await later).continue();
  while ((await look()).length <= before.length) await page.waitForTimeout(50);
  expect((await settled()).card).toBe(before.card);
});
