/*
 * Measures where screens, bars and text fields end relative to the bottom of the window, on an
 * iPhone and on Android. On the iPhone the expected distances are sums of the constants below. For
 * Android, a style that shortens the root element stands for the open keyboard, while the window
 * keeps its height, so distances there include the keyboard.
 */
import type {Locator} from 'playwright-core';
import {getPlayerId, HUBS} from '#sandbox/world/story';
import {stageMatch} from '../tests/stageMatch';
import {openAppAs, openRoute, sandbox, see} from './setup';

const HOME_INDICATOR = 34;
const QUEUE_BAR = 64;
/** Includes the border of 1 pixel. */
const TAB_BAR = 49;
const KEYBOARD = 336;
const SPACE_BELOW = 16;

/** Waits until an edge of the element is `height` pixels above the bottom of the screen. */
async function waitForEdge(
  element: Locator,
  edge: 'top' | 'bottom',
  height: number,
): Promise<void> {
  // The handle is resolved once, so the element must stay in the document while its position is
  // polled. In a window 800 pixels high, an edge at 432 is 368 above the bottom.
  await element
    .page()
    .waitForFunction(
      ([element, side, wanted]) =>
        element && Math.round(innerHeight - element.getBoundingClientRect()[side]) === wanted,
      [await element.elementHandle(), edge, height] as const,
    );
}

test.each([
  ['its edge', 'Mirelle', 0],
  ['the queue bar', 'Ostrava', QUEUE_BAR],
])(
  'on an iPhone, screens end right above %s, and the chat’s text field above the keyboard',
  async (_, nickname, barHeight) => {
    const {world} = sandbox;
    // A height of 0 means that the player isn't in a queue. Otherwise, the player joins before the
    // app opens, so the bar is there from the start.
    if (barHeight)
      world.queues.join(world.getPlayerByNickname(nickname), world.queues.captainsQueue, 3_600_000);
    const page = await openAppAs(nickname, {isIPhone: true});
    const button = (name: string) =>
      page.getByRole('button', {name}).filter({visible: true}).last();

    await openRoute(page, 'Menu');
    if (barHeight) await see(page, 'Finding match');
    // The wheel scrolls whatever is under the mouse, so the pointer must first be over the menu.
    await page.getByText('Settings').hover();
    await page.mouse.wheel(0, 5000);
    // 34 + 49 + 16 = 99 pixels without the queue bar, and 163 with it.
    await waitForEdge(
      button('Logout'),
      'bottom',
      HOME_INDICATOR + TAB_BAR + barHeight + SPACE_BELOW,
    );

    await openRoute(page, 'SettingsName');
    // This sum has no tab bar: 50 pixels, or 114 with the queue bar.
    await waitForEdge(button('Cancel'), 'bottom', HOME_INDICATOR + barHeight + SPACE_BELOW);

    const videoSource = {uri: `${sandbox.url}/cdn/highlight.mp4`};
    await openRoute(page, 'AndroidVideoModal', {progress: 0, videoSource});
    await waitForEdge(page.locator('video').last(), 'bottom', HOME_INDICATOR + barHeight);

    // The composer ends at the top of the emoji panel, even while the panel is closed.
    const emoji = page.getByTestId('emojiPanel').last();
    const field = page.getByRole('textbox', {name: /^Message /}).last();
    await openRoute(page, 'Messages', {channelId: getPlayerId('demo')});
    // The first pass checks the Messages screen, where nothing has to be opened. It ends by going
    // to the hub, where the second pass opens the chat drawer and repeats the same checks.
    for (const open of [
      () => {},
      () => page.getByTestId('chatDrawer').getByRole('button').first().click(),
    ]) {
      await open();
      await waitForEdge(emoji, 'top', HOME_INDICATOR + barHeight);
      await field.focus();
      // The keyboard's height replaces the other distances instead of adding to them, so 336 is
      // expected with and without the queue bar.
      await waitForEdge(emoji, 'top', KEYBOARD);
      await field.blur();
      await waitForEdge(emoji, 'top', HOME_INDICATOR + barHeight);
      await openRoute(page, 'Hub', {id: HUBS.evening.id});
    }
  },
);

test('an iPhone’s keyboard closes when a sheet opens, because it would cover the sheet', async () => {
  const page = await openAppAs('Mirelle', {isIPhone: true});
  await openRoute(page, 'CreatePost');
  const field = page.getByRole('textbox', {includeHidden: true}).last();
  await field.focus();
  // Dispatch only the event. A real click would remove the focus, but a touch on a phone doesn't.
  await page.getByText('Image', {exact: true}).last().dispatchEvent('click');
  await see(page, 'Gallery');
  expect(await field.evaluate(element => element === document.activeElement)).toBe(false);
});

test('on Android, the open keyboard covers neither the chat, its “Send” button nor any text field', async () => {
  const page = await openAppAs('demo');
  await page.setViewportSize({width: 360, height: 800});
  const keyboard = 320;
  const showKeyboard = () => page.addStyleTag({content: `#root {max-height: ${800 - keyboard}px}`});

  await openRoute(page, 'Hub', {id: HUBS.evening.id});
  const drawer = page.getByTestId('chatDrawer');
  await drawer.getByRole('button').first().click();
  await waitForEdge(drawer, 'top', 368);
  await showKeyboard();
  await waitForEdge(drawer, 'top', keyboard + 368);
  // The line breaks make the text several lines long, and the space at its end lets `:smi` start a
  // new word, for which emoji are suggested.
  await drawer.getByRole('textbox').fill('Well\nplayed\nall\nof\nyou ');
  await drawer.getByRole('textbox').pressSequentially(':smi');
  await see(page, ':sunglasses:');
  await waitForEdge(
    drawer.getByRole('button', {name: 'Send', exact: true}),
    'bottom',
    keyboard + 12,
  );

  const matchId = stageMatch(sandbox.world, 'MANUAL_RESULT');
  for (const [route, label] of [
    ['SetResults', /^Round 3, /],
    ['SettingsEmail', 'Confirm password'],
  ] as const) {
    await openRoute(page, route, {matchId});
    await see(page, 'Ongoing match');
    const field = await page.getByLabel(label).last().elementHandle();
    // Runs repeatedly until the pixel at the field's lower left corner belongs to the field
    // itself. If a bar or the keyboard's area covered it, another element would be found there.
    await page.waitForFunction(element => {
      // Like Android, scroll only as far as needed to show the field.
      element?.scrollIntoView({block: 'nearest'});
      const {left = 0, bottom = 0} = element?.getBoundingClientRect() ?? {};
      return document.elementFromPoint(left + 1, bottom - 1) === element;
    }, field);
  }
});
