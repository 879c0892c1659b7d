/*
 * Checks what a player can do in the first seconds, while the account is still loading. Three
 * flows run side by side in pages of their own, each with the account request slowed down: sending
 * a message, blocking a player and opening the friends list. The first two are confirmed in
 * `sandbox.world`, not just on screen.
 */
import type {Page} from 'playwright-core';
import {getPlayerId} from '#sandbox/world/story';
import {waitUntilTrue} from '../tests/waitUntilTrue';
import {openApp, press, SANDBOX, sandbox, see} from './setup';

const DEMO = getPlayerId('demo');
const FRIEND = getPlayerId('Mirelle');

/** Starts the app of a signed-in player, whose account takes 8 seconds to load. */
function openAppWithSlowAccount(launch: Record<string, string> = {}): Promise<Page> {
  // Added before the page opens, because the app asks for the account as it starts.
  sandbox.control.addFault({path: '/users/v1/sessions/me', delay: 8000});
  return openApp(`/?${new URLSearchParams(launch)}`, {signedInAs: 'demo'});
}

async function writeFromNotification(): Promise<void> {
  const notification = JSON.stringify({category: 'user_message_sent', user_id: FRIEND});
  const page = await openAppWithSlowAccount({notification});
  await page.getByRole('textbox').filter({visible: true}).fill('On my way');
  await press(page, 'Send');
  const {chats} = sandbox.world;
  const getLastMessage = () => chats.getMessages(DEMO, {id: FRIEND, isRoom: false}).at(-1)?.body;
  // The message may wait for the account, so the limit of 30 seconds is well above the delay of 8.
  expect(await waitUntilTrue(() => getLastMessage() === 'On my way', 30_000)).toBe(true);
}

async function blockFromLink(): Promise<void> {
  const page = await openAppWithSlowAccount({link: `${SANDBOX}/en/players/lumen`});
  // Without this listener Playwright dismisses dialogs, which would cancel the blocking.
  page.on('dialog', dialog => dialog.accept());
  await page.getByTestId('ProfileActionSheet').click();
  await press(page, 'Block lumen');
  await see(page, 'You blocked lumen');
  expect(sandbox.world.blocks.isBlockedEitherWay(DEMO, getPlayerId('lumen'))).toBe(true);
}

async function lookForFriends(): Promise<void> {
  const page = await openAppWithSlowAccount();
  await page.getByRole('tab', {name: 'Friends'}).click();
  const emptyListText = page.getByText(/^You don't have any friends yet/);
  // Takes whichever is visible first, a friend or the text for an empty list. If that text flashes
  // up before the account is there, the test fails.
  const told = page.getByTestId('friendItem').or(emptyListText).filter({visible: true}).first();
  expect(await told.textContent()).not.toMatch(/^You don't/);
}

test('actions before the account has loaded still work, and no list looks empty until then', async () => {
  sandbox.world.chats.scriptedPlayers.isEnabled = false;
  await Promise.all([writeFromNotification(), blockFromLink(), lookForFriends()]);
});
