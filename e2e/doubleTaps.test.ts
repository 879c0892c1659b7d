import type {Page, Request} from 'playwright-core';
import {stageMatch} from '../tests/stageMatch';
import {getByTextOrLabel} from './pageActions';
import {openAppAs, openMenu, openRoute, sandbox} from './setup';

async function openHomeWithUnsentPost(page: Page): Promise<void> {
  await openRoute(page, 'CreatePost');
  await page.getByRole('textbox').last().fill('Scrims at nine');
  await openRoute(page, 'Home');
}

async function openMatchWithProposedResult(page: Page): Promise<void> {
  const {matches, queues} = sandbox.world;
  const mode = {...queues.getFormat(queues.captainsQueue), bestOf: 1};
  const matchId = stageMatch(sandbox.world, 'MANUAL_RESULT', {mode});
  matches.advance(matchId);
  await openRoute(page, 'Matchroom', {matchId});
}

/**
 * Taps a button twice. The first tap opens a page or dialog that shows `text`. Returns a function
 * that taps the same position once more.
 */
async function doubleTap(page: Page, name: string, text: string): Promise<() => Promise<void>> {
  const button = getByTextOrLabel(page, name);
  // Unlike `boundingBox`, `hover` waits until the button has stopped moving.
  await button.hover();
  const {x = 0, y = 0, width = 0, height = 0} = (await button.boundingBox()) ?? {};
  const tapButton = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  // Stop the clock, because a busy machine could delay the second tap.
  await page.clock.pauseAt(Date.now() + 10_000);
  await tapButton();
  await getByTextOrLabel(page, text).waitFor();
  await page.clock.runFor(300);
  await tapButton();
  await page.clock.runFor(1000);
  await page.clock.resume();
  return tapButton;
}

// On the new page, a press at the position of the button writes to `path`.
test.each([
  {name: 'Create post', prepare: openHomeWithUnsentPost, text: 'Post', path: '/posts'},
  {name: 'Review results', prepare: openMatchWithProposedResult, text: 'Dispute', path: '/agree'},
  {name: 'Language', prepare: openMenu, text: 'English', path: '/users'},
])('a double tap on "$name" only opens its page', async ({name, prepare, text, path}) => {
  const page = await openAppAs('demo', {clockAheadMs: 0});
  await prepare(page);
  const isWrite = (request: Request) => request.method() !== 'GET' && request.url().includes(path);
  let hasWritten = false;
  page.on('request', request => {
    hasWritten ||= isWrite(request);
  });
  const tapAgain = await doubleTap(page, name, text);
  expect(hasWritten).toBe(false);
  await Promise.all([page.waitForRequest(isWrite), tapAgain()]);
});

test('a double tap that opens a dialog does not close it', async () => {
  const page = await openAppAs('Jun', {clockAheadMs: 0});
  await openRoute(page, 'Account');
  const tapAgain = await doubleTap(page, 'Delete Account', 'Password');
  // This tap closes the dialog. If the dialog were closed already, the tap would open it again.
  await tapAgain();
  await page.getByLabel('Password').waitFor({state: 'detached'});
});
