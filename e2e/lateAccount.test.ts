import type {Page} from 'playwright-core';
import {playerId} from '#sandbox/world/story';
import {comesTrue} from '../tests/patience';
import {openApp, press, SANDBOX, sandbox, see} from './phone';

const DEMO = playerId('demo');
const FRIEND = playerId('Mirelle');

/** Starts the app of a signed-in player whose account comes late. */
function startLate(launch: Record<string, string> = {}): Promise<Page> {
  sandbox.control.fail({path: '/users/v1/sessions/me', delay: 8000});
  return openApp(`/?${new URLSearchParams(launch)}`, {as: 'demo'});
}

async function writeFromNotification(): Promise<void> {
  const notification = JSON.stringify({category: 'user_message_sent', user_id: FRIEND});
  const page = await startLate({notification});
  await page.getByRole('textbox').filter({visible: true}).fill('On my way');
  await press(page, 'Send');
  const {chats} = sandbox.world;
  const told = () => chats.messagesOf(DEMO, {id: FRIEND, isRoom: false}).at(-1)?.body;
  expect(await comesTrue(() => told() === 'On my way', 30_000)).toBe(true);
}

async function blockFromLink(): Promise<void> {
  const page = await startLate({link: `${SANDBOX}/en/players/lumen`});
  page.on('dialog', dialog => dialog.accept());
  await page.getByTestId('ProfileActionSheet').click();
  await press(page, 'Block lumen');
  await see(page, 'You blocked lumen');
  expect(sandbox.world.blocks.isBetween(DEMO, playerId('lumen'))).toBe(true);
}

async function lookForFriends(): Promise<void> {
  const page = await startLate();
  await page.getByRole('tab', {name: 'Friends'}).click();
  const nobody = page.getByText(/^You don't have any friends yet/);
  const told = page.getByTestId('friendItem').or(nobody).filter({visible: true}).first();
  expect(await told.textContent()).not.toMatch(/^You don't/);
}

test('however the app starts, what is pressed before the account is known is neither lost nor told wrongly', async () => {
  sandbox.world.chats.scripts.isOn = false;
  await Promise.all([writeFromNotification(), blockFromLink(), lookForFriends()]);
});
