import type {Page} from 'playwright-core';
import type {TrackedEvent} from '#sandbox/services/tracker';
import {getSandboxRecords, openApp, press, seeButton, signIn} from './setup';

const MINUTE_MS = 60_000;

const getSessionId = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('trackingSession') ?? '{}').id as string);

/** Advances the clock until the sandbox has received enough screen views of a session. */
async function waitForEvents(page: Page, session: string, views: number): Promise<TrackedEvent[]> {
  while (true) {
    await page.clock.runFor(1000);
    const events = getSandboxRecords<TrackedEvent>('tracked-events').filter(
      event => event.tracking_session_id === session,
    );
    if (getScreenIds(events).length >= views) return events;
  }
}

const getScreenIds = (events: readonly TrackedEvent[]) =>
  events
    .filter(({type}) => type.endsWith('v2.ScreenView'))
    .map(({message}) => message.screen_id as string);

test('every tracked event arrives exactly once, in order and in the correct session', async () => {
  // Start at noon, because sessions end at midnight.
  const page = await openApp('/', {clockAheadMs: 0, isAtNoon: true});
  await signIn(page);
  await page.getByRole('tab').first().waitFor();
  const tabs = await page.getByRole('tab').all();
  for (const tab of tabs) await tab.click();
  const firstSessionId = await getSessionId(page);
  // Wait for these events, because a batch that is in flight when the network fails would be lost.
  let online: string[] = [];
  while (online.at(-1) !== 'Menu')
    online = getScreenIds(await waitForEvents(page, firstSessionId, online.length + 1));

  await page.context().setOffline(true);
  await page.getByText('Developer Menu').click();
  await press(page, 'Back');
  await page.clock.runFor(MINUTE_MS);
  await page.context().setOffline(false);
  await press(page, 'Logout');
  await seeButton(page, 'Login');

  // The last tab is the menu. The player returned to it while offline, from a screen whose views
  // aren't tracked.
  const events = await waitForEvents(page, firstSessionId, online.length + 1);
  const seen = getScreenIds(events);
  expect(new Set(seen).size).toBe(tabs.length + 1);
  expect(seen.slice(-2)).toEqual(['Menu', 'Menu']);

  await page.waitForFunction(
    last => JSON.parse(localStorage.getItem('trackingSession') ?? '{}').id !== last,
    firstSessionId,
  );
  const nextSessionId = await getSessionId(page);
  await waitForEvents(page, nextSessionId, 1);
  await page.reload();
  await seeButton(page, 'Login');
  const laterEvents = await waitForEvents(page, nextSessionId, 2);
  expect(getScreenIds(laterEvents)).toEqual(['Login', 'Login']);

  const allEvents = [...events, ...laterEvents];
  expect(allEvents.filter(({type}) => type.endsWith('.NewTrackingSession'))).toHaveLength(2);
  expect(new Set(allEvents.map(({event_id}) => event_id)).size).toBe(allEvents.length);
});
