import type {Page} from 'playwright-core';
import type {TrackedEvent} from '#sandbox/services/tracker';
import {openApp, recorded, signIn} from './phone';

jest.setTimeout(120_000);

/** Longer than events wait for their batch. */
const BATCH_MS = 6000;

const sessionOf = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('trackingSession') ?? '{}').id as string);

test('what a player does arrives once, in order, each event in its session', async () => {
  const page = await openApp();
  await signIn(page);
  await page.getByText('demo', {exact: true}).waitFor();
  const tabs = await page.getByRole('tab').all();
  for (const tab of tabs) await tab.click();
  const mine = await sessionOf(page);

  await page.context().setOffline(true);
  await page.getByText('Developer Menu').click();
  await page.getByRole('button', {name: 'Back', exact: true}).click();
  await page.waitForTimeout(BATCH_MS);
  await page.context().setOffline(false);

  await page.getByRole('button', {name: 'Logout'}).click();
  await page.getByRole('button', {name: 'Login'}).waitFor();
  const next = await sessionOf(page);
  await page.waitForTimeout(BATCH_MS);
  await page.reload();
  await page.getByRole('button', {name: 'Login'}).waitFor();
  await page.waitForTimeout(BATCH_MS);

  const events = (await recorded<TrackedEvent>('tracked-events')).filter(event =>
    [mine, next].includes(event.tracking_session_id),
  );
  const views = (session: string) =>
    events
      .filter(
        event => event.tracking_session_id === session && event.type.endsWith('v2.ScreenView'),
      )
      .map(({message}) => message.screen_id);
  const seen = views(mine);
  expect(new Set(seen).size).toBe(tabs.length + 1);
  // The last tab is the menu. The player came back to it offline, from a screen that isn't counted.
  expect(seen.slice(-2)).toEqual(['Menu', 'Menu']);
  expect(views(next)).toEqual(['Login', 'Login']);
  expect(events.filter(({type}) => type.endsWith('.NewTrackingSession'))).toHaveLength(2);
  expect(new Set(events.map(({event_id}) => event_id)).size).toBe(events.length);
});
