import type {Page} from 'playwright-core';
import {openAs, openRoute, sandbox, see, tap} from './phone';
import {keepOn} from './player';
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
