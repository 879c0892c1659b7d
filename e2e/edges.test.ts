/*
 * Measures in an emulated iPhone how far the ends of screens stand above the lower end of the
 * viewport. The expected heights are sums of the constants below, and the queue bar is added when
 * the player is searching for a match. `standsAt` polls until the layout has settled at the wanted
 * height, so a wrong height shows up as a timeout.
 */
import type {Locator} from 'playwright-core';
import {HUBS, playerId} from '#sandbox/world/story';
import {openAs, openRoute, sandbox, see} from './phone';

const HOME_INDICATOR = 34;
const QUEUE_BAR = 64;
/** With its border. */
const TAB_BAR = 49;
const KEYBOARD = 336;
const SPACE_BELOW = 16;

/** Waits until an edge of something stands so high above the end of the screen. */
async function standsAt(it: Locator, edge: 'top' | 'bottom', height: number): Promise<void> {
  // With a viewport of 844 pixels, a bottom edge at 745 stands at 99. Rounding absorbs fractions
  // of a pixel. The handle is resolved once, so an element that is replaced during the wait is not
  // followed.
  await it
    .page()
    .waitForFunction(
      ([element, side, wanted]) =>
        element && Math.round(innerHeight - element.getBoundingClientRect()[side]) === wanted,
      [await it.elementHandle(), edge, height] as const,
    );
}

test.each([
  ['its edge', 'Mirelle', 0],
  ['the queue bar', 'Ostrava', QUEUE_BAR],
])(
  'on an iPhone screens end right above %s, and composers on the keyboard',
  async (_, nickname, bar) => {
    const {world} = sandbox;
    // Joins before the app opens. A `bar` of 0 skips this.
    if (bar) world.queues.join(world.playerNamed(nickname), world.queues.captains, 3_600_000);
    const page = await openAs(nickname, {isIPhone: true});
    const button = (name: string) =>
      page.getByRole('button', {name}).filter({visible: true}).last();

    await openRoute(page, 'Menu');
    if (bar) await see(page, 'Finding match');
    // The wheel acts on what lies under the mouse, so the mouse has to be over the menu first.
    await page.getByText('Settings').hover();
    await page.mouse.wheel(0, 5000);
    // 34 + 49 + 16 = 99, or 163 with the queue bar.
    await standsAt(button('Logout'), 'bottom', HOME_INDICATOR + TAB_BAR + bar + SPACE_BELOW);

    await openRoute(page, 'SettingsName');
    // No tab bar here: 34 + 16 = 50, or 114 with the queue bar.
    await standsAt(button('Cancel'), 'bottom', HOME_INDICATOR + bar + SPACE_BELOW);

    const videoSource = {uri: `${sandbox.url}/cdn/highlight.mp4`};
    await openRoute(page, 'AndroidVideoModal', {progress: 0, videoSource});
    await standsAt(page.locator('video').last(), 'bottom', HOME_INDICATOR + bar);

    // The composer ends where the emoji begin, also while they are closed.
    const emoji = page.getByTestId('emojiPanel').last();
    const field = page.getByRole('textbox', {name: /^Message /}).last();
    await openRoute(page, 'Messages', {channelId: playerId('demo')});
    // The first pass measures the chat that `Messages` has opened, so it has nothing to do. It
    // ends by opening the hub, where the second pass must first click in the chat drawer.
    for (const open of [
      () => {},
      () => page.getByTestId('chatDrawer').getByRole('button').first().click(),
    ]) {
      await open();
      await standsAt(emoji, 'top', HOME_INDICATOR + bar);
      await field.focus();
      // The keyboard covers the home indicator and the queue bar, so neither is added.
      await standsAt(emoji, 'top', KEYBOARD);
      await field.blur();
      await standsAt(emoji, 'top', HOME_INDICATOR + bar);
      await openRoute(page, 'Hub', {id: HUBS.evening.id});
    }
  },
);

test('an iPhone’s keyboard makes way for a sheet, which would rise behind it', async () => {
  const page = await openAs('Mirelle', {isIPhone: true});
  await openRoute(page, 'CreatePost');
  const field = page.getByRole('textbox', {includeHidden: true}).last();
  await field.focus();
  // A click would take the focus by itself, as no touch does on a phone.
  await page.getByText('Image', {exact: true}).last().dispatchEvent('click');
  await see(page, 'Gallery');
  expect(await field.evaluate(element => element === document.activeElement)).toBe(false);
});
