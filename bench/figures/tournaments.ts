/*
 * Measures the page of a tournament with 1,000 players: long tasks and renders while scrolling,
 * and requests after a tab change. Every measurement starts with `openLargestTournament`, whose
 * request listener keeps filling `requestedUrls`. Most of them pass a condition on that array to
 * `scrollUntilDone`, so scrolling ends when a certain page has been requested, not at a certain
 * position.
 */
import type {Page} from 'playwright-core';
import {openRoute, see, tap} from '../../e2e/pageActions';
import type {TestEnvironment} from '../../e2e/testEnvironment';
import {countRenders, measureLongTasks, runInBrowser} from '../browser';
import type {Figures} from '../measure';

export const figures: Figures = {
  'Long tasks while scrolling through 1,000 players of a tournament': () =>
    measureScrolling('Players', '/subscription'),
  'Long tasks while scrolling through 1,000 results of a tournament': () =>
    measureScrolling('Standings', '/championships-results'),
  'Renders while scrolling through 300 results': countResultRenders,
  'Requests when returning to a tab with five loaded pages': countRequestsOnTabChange,
  "Renders while a tournament's header collapses": countHeaderRenders,
};

/**
 * 1,000 entries in 100 pages make 10 entries per page.
 */
const PAGES = 100;
const TIMEOUT_MS = 120_000;

/** Opens a tournament with 1,000 players. `requestedUrls` collects the page's later requests. */
async function openLargestTournament({openAppAs, sandbox}: TestEnvironment) {
  // Activating the tournament plays all its matches. Do this before the app connects, because the
  // app would otherwise receive an event for every result.
  const id =
    sandbox.world.tournaments
      .getAllTournaments()
      .find(({entryCount}) => entryCount === 1000)
      ?.activate().id ?? '';
  const page = await openAppAs();
  await openRoute(page, 'Championship', {id});
  await see(page, 'Participants');
  // Wheel events go to whatever is under the pointer, so it has to rest on the content before
  // scrolling.
  await page.mouse.move(200, 600);

  const requestedUrls: string[] = [];
  page.on('request', request => {
    // Keeps only reads that concern this tournament.
    if (request.method() === 'GET' && request.url().includes(id)) requestedUrls.push(request.url());
  });
  return {page, requestedUrls};
}

/**
 * Checks the condition before each turn of the wheel, so it doesn't scroll at all if the condition
 * already holds. The time limit turns a list that stops loading into an error instead of an
 * endless loop.
 */
async function scrollUntilDone(page: Page, isDone: () => boolean) {
  const end = Date.now() + TIMEOUT_MS;
  while (!isDone()) {
    if (Date.now() > end) throw new Error('The list has stopped loading pages');
    await page.mouse.wheel(0, 300);
  }
}

const measureScrolling = (tab: string, path: string) =>
  runInBrowser(async environment => {
    const {page, requestedUrls} = await openLargestTournament(environment);
    await tap(page, tab);
    await page.mouse.move(200, 600);
    // The tournament's other requests contain its id too, so only those with the tab's own path
    // count as pages. A page counts once it is requested, even if its response is still on the
    // way.
    return measureLongTasks(page, () =>
      scrollUntilDone(page, () => requestedUrls.filter(url => url.includes(path)).length >= PAGES),
    );
  });

/** Counts renders instead of measuring time, because counts don't depend on the machine's load. */
function countResultRenders() {
  return runInBrowser(async environment => {
    const {page, requestedUrls} = await openLargestTournament(environment);
    await tap(page, 'Standings');
    await page.mouse.move(200, 600);
    return countRenders(
      page,
      ['ResultsPlacementItem', 'Avatar', 'ChampionshipPage', 'ChampionshipHeader'],
      () => scrollUntilDone(page, () => requestedUrls.some(url => url.includes('offset=300'))),
    );
  });
}

function countRequestsOnTabChange() {
  return runInBrowser(async environment => {
    const {page, requestedUrls} = await openLargestTournament(environment);
    // Takes the largest height of the element and its direct children, so it doesn't matter which
    // of them holds the scrollable content.
    const length = () =>
      page
        .getByTestId('championship')
        .evaluate(list => Math.max(...[list, ...list.children].map(part => part.scrollHeight)));
    await tap(page, 'Players');
    // With 10 entries per page, offset 40 is the fifth page, after 0, 10, 20 and 30.
    await scrollUntilDone(page, () => requestedUrls.some(url => url.includes('offset=40')));
    await page.mouse.wheel(0, -10_000);
    await tap(page, 'Overview');
    await see(page, 'Participants');

    // Empty the array in place, because the listener keeps adding to this same array. Requests of
    // the first visit are dropped.
    requestedUrls.length = 0;
    await tap(page, 'Players');
    await see(page, 'Eliminated');
    return `${requestedUrls.length} requests; the list is ${await length()} px long again`;
  });
}

function countHeaderRenders() {
  return runInBrowser(async environment => {
    const {page} = await openLargestTournament(environment);
    return countRenders(
      page,
      ['ChampionshipPage', 'EntityHeader', 'TournamentImageHeader', 'EntityCoverImage'],
      async () => {
        // 30 steps of 10 px scroll 300 px in total, so the header passes through many intermediate
        // positions instead of jumping.
        for (let step = 0; step < 30; step++) await page.mouse.wheel(0, 10);
      },
    );
  });
}
