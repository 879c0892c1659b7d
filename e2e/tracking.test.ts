import type {Page} from 'playwright-core';
import type {TrackedEvent} from '#sandbox/services/tracker';
import {openApp, press, recorded, seeButton, signIn} from './phone';

const MINUTE_MS = 60_000;

const sessionOf = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('trackingSession') ?? '{}').id as string);

/** Events leave by a timer: lets the phone's time pass until so many of a session have arrived. */
async function receive(page: Page, session: string, views: number): Promise<TrackedEvent[]> {
  while (true) {
    await page.clock.runFor(1000);
    const events = recorded<TrackedEvent>('tracked-events').filter(
      event => event.tracking_session_id === session,
    );
    if (screensOf(events).length >= views) return events;
  }
}

const screensOf = (events: readonly TrackedEvent[]) =>
  events
    .filter(({type}) => type.endsWith('v2.ScreenView'))
    .map(({message}) => message.screen_id as string);

test('what a player does arrives once, in order, each event in its session', async () => {
  // A session ends at midnight.
  const page = await openApp('/', {clockAheadMs: 0, isAtNoon: true});
  await signIn(page);
  await page.getByRole('tab').first().waitFor();
  const tabs = await page.getByRole('tab').all();
  for (const tab of tabs) await tab.click();
  const mine = await sessionOf(page);
  // A batch that is on its way when the network goes is lost.
  let online: string[] = [];
  while (online.at(-1) !== 'Menu') online = screensOf(await receive(page, mine, online.length + 1));

  await page.context().setOffline(true);
  await page.getByText('Developer Menu').click();
  await press(page, 'Back');
  await page.clock.runFor(MINUTE_MS);
  await page.context().setOffline(false);
  await press(page, 'Logout');
  await seeButton(page, 'Login');

  // The last tab is the menu. The player came back to it offline, from a screen that isn't counted.
  const events = await receive(page, mine, online.length + 1);
  const seen = screensOf(events);
  expect(new Set(seen).size).toBe(tabs.length + 1);
  expect(seen.slice(-2)).toEqual(['Menu', 'Menu']);

  await page.waitForFunction(
    last => JSON.parse(localStorage.getItem('trackingSession') ?? '{}').id !== last,
    mine,
  );
  const next = await sessionOf(page);
  await receive(page, next, 1);
  await page.reload();
  await seeButton(page, 'Login');
  const later = await receive(page, next, 2);
  expect(screensOf(later)).toEqual(['Login', 'Login']);

  const all = [...events, ...later];
  expect(all.filter(({type}) => type.endsWith('.NewTrackingSession'))).toHaveLength(2);
  expect(new Set(all.map(({event_id}) => event_id)).size).toBe(all.length);
});
