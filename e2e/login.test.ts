/*
 * Checks that a login lasts over a reload of the page and ends for good, either by the player's
 * own logout or by being revoked in the sandbox.
 */
import {openApp, openMenu, press, runSandboxCommand, see, seeButton, signIn} from './setup';

test('a player signs in, stays signed in after a reload, and signs out', async () => {
  const page = await openApp();
  await signIn(page);
  await openMenu(page);
  await see(page, 'demo');
  await page.reload();
  await openMenu(page);
  await see(page, 'demo');

  await press(page, 'Logout');
  await seeButton(page, 'Login');
  // A second start shows that the login is gone from the phone's storage too, not just from the
  // running app.
  await page.reload();
  await seeButton(page, 'Login');
});

test('the app returns to the login page after the login was revoked on another device', async () => {
  const page = await openApp();
  await signIn(page, 'Jun');
  await openMenu(page);
  await see(page, 'Jun');
  await runSandboxCommand('tokens/revoke', {nickname: 'Jun'});
  await page.reload();
  await seeButton(page, 'Login');
});
