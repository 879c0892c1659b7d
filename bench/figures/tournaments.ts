import type {Page} from 'playwright-core';
import {openRoute, see, tap} from '../../e2e/player';
import type {Stage} from '../../e2e/stage';
import {countDraws, inBrowser, longTasks} from '../browser';
import type {Figures} from '../measure';

export const figures: Figures = {
  'Scrolling through 1,000 participants of a tournament, page after page': () =>
    scrollThrough('Players', '/subscription'),
  'Scrolling through 1,000 results, page after page': () =>
    scrollThrough('Standings', '/championships-results'),
  'Draws for the first 300 results, page after page': drawResults,
  'Requests for a change of tab and back, with five pages loaded': changeTab,
  "Draws while a tournament's header collapses": collapseHeader,
};

const PAGES = 100;
const PATIENCE_MS = 120_000;

/** Gives the window, and the addresses that it asks for from now on. */
async function openLargest({openAs, sandbox}: Stage) {
  // Played out before anybody listens, or all its results would be pushed at once.
  const id =
    sandbox.world.tournaments
      .all()
      .find(({count}) => count === 1000)
      ?.wake().id ?? '';
  const page = await openAs();
  await openRoute(page, 'Championship', {id});
  await see(page, 'Participants');
  await page.mouse.move(200, 600);

  const asked: string[] = [];
  page.on('request', request => {
    if (request.method() === 'GET' && request.url().includes(id)) asked.push(request.url());
  });
  return {page, asked};
}

async function turnWheel(page: Page, isDone: () => boolean) {
  const end = Date.now() + PATIENCE_MS;
  while (!isDone()) {
    if (Date.now() > end) throw new Error('The list has stopped asking for pages');
    await page.mouse.wheel(0, 300);
  }
}

const scrollThrough = (tab: string, path: string) =>
  inBrowser(async stage => {
    const {page, asked} = await openLargest(stage);
    await tap(page, tab);
    await page.mouse.move(200, 600);
    return longTasks(page, () =>
      turnWheel(page, () => asked.filter(url => url.includes(path)).length >= PAGES),
    );
  });

/** Unlike times, these counts don't depend on how busy the machine is. */
function drawResults() {
  return inBrowser(async stage => {
    const {page, asked} = await openLargest(stage);
    await tap(page, 'Standings');
    await page.mouse.move(200, 600);
    return countDraws(page, ['ResultsPlacementItem', 'Avatar', 'Page', 'ChampionshipHead'], () =>
      turnWheel(page, () => asked.some(url => url.includes('offset=300'))),
    );
  });
}

function changeTab() {
  return inBrowser(async stage => {
    const {page, asked} = await openLargest(stage);
    const length = () =>
      page
        .getByTestId('championship')
        .evaluate(list => Math.max(...[list, ...list.children].map(part => part.scrollHeight)));
    await tap(page, 'Players');
    await turnWheel(page, () => asked.some(url => url.includes('offset=40')));
    await page.mouse.wheel(0, -10_000);
    await tap(page, 'Overview');
    await see(page, 'Participants');

    asked.length = 0;
    await tap(page, 'Players');
    await see(page, 'Eliminated');
    return `${asked.length} requests; the list is ${await length()} px long again`;
  });
}

function collapseHeader() {
  return inBrowser(async stage => {
    const {page} = await openLargest(stage);
    return countDraws(
      page,
      ['Page', 'EntityHeader', 'TournamentImageHeader', 'EntityCoverImage'],
      async () => {
        for (let step = 0; step < 30; step++) await page.mouse.wheel(0, 10);
      },
    );
  });
}
