import type {Page} from 'playwright-core';
import {openApp} from './setup';

/** Two pages test the demos in parallel, because each often has to wait for a transition. */
const PAGE_COUNT = 2;

async function openCatalogue(): Promise<Page> {
  const page = await openApp('/devtools');
  await page.getByRole('button', {name: 'Buttons'}).waitFor();
  return page;
}

async function openDemo(page: Page, demo: string): Promise<void> {
  const row = page.getByRole('button', {name: demo, exact: true});
  await row.click();
  await row.waitFor({state: 'hidden'});
  // Ignore hidden texts, because the toast is always mounted.
  const texts = page.locator('[dir=auto]:visible:not([aria-hidden=true] *)');
  await texts.getByText(demo, {exact: true}).first().waitFor();
  await texts.nth(1).waitFor();
  // Press the header's button, which comes before any "Back" button inside the demo.
  await page.getByRole('button', {name: 'Back'}).first().click();
}

test('the component catalog works without a login, and every demo has a title and a back button', async () => {
  const pages = await Promise.all(Array.from({length: PAGE_COUNT}, openCatalogue));
  const [first] = pages as [Page, ...Page[]];
  const demos = await first.getByRole('button').allTextContents();
  expect(demos.length).toBeGreaterThan(10);
  await Promise.all(
    pages.map(async page => {
      for (let demo = demos.pop(); demo; demo = demos.pop()) await openDemo(page, demo);
    }),
  );
  const fonts = await first.evaluate(() =>
    [...document.fonts].map(({family, weight, status}) => `${family} ${weight} ${status}`),
  );
  expect(fonts).toEqual(['Play normal loaded', 'Play bold loaded']);
});
