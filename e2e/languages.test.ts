/*
 * Checks that a language change reaches the texts, the writing direction and the formats of dates
 * and numbers. The tests change the language either in the app's menu or in the player's settings
 * in the sandbox, and take the expected texts from the app's own catalogs. Page loads stand for
 * restarts of the app.
 */
import type {Page} from 'playwright-core';
import ar from '../catalogs/ar.json';
import fr from '../catalogs/fr.json';
import {openAppAs, openMenu, openRoute, press, sandbox, see, tap} from './setup';

const getTextDirection = (page: Page) => page.evaluate(() => document.documentElement.dir);

test('a new language is shown at once, and only changing to or from Arabic restarts the app', async () => {
  const page = await openAppAs();
  await openMenu(page);
  let startCount = 0;
  // The listener is added after the first start, so 0 means that the app has not restarted since.
  page.on('load', () => startCount++);

  await tap(page, 'Language');
  await tap(page, 'Français');
  await see(page, fr['packages.intl.language']);
  // The menu stayed mounted below.
  await press(page, fr['packages.intl.back']);
  await see(page, fr['packages.intl.blockedProfiles']);
  expect(startCount).toBe(0);

  await tap(page, fr['packages.intl.language']);
  // Waiting and tapping begin together, because a load that finished before the wait began would
  // be missed.
  await Promise.all([page.waitForEvent('load'), tap(page, 'العربية')]);
  await page.getByRole('tab', {name: ar['packages.intl.menu']}).click();
  expect([startCount, await getTextDirection(page)]).toEqual([1, 'rtl']);

  await tap(page, ar['packages.intl.language']);
  await Promise.all([page.waitForEvent('load'), tap(page, 'English')]);
  await openMenu(page);
  await see(page, 'Blocked profiles');
  expect([startCount, await getTextDirection(page)]).toEqual([2, 'ltr']);
});

test('a draft is kept when a language change on another device restarts the app', async () => {
  const page = await openAppAs();
  const field = page.getByRole('textbox');
  await openRoute(page, 'CreatePost');
  await field.fill('Half a word');
  // This changes the setting in the sandbox only. The running app gets to know it when it
  // reconnects after the dropped connection below.
  sandbox.world.demoPlayer.settings.language = 'ar';
  const restart = page.waitForEvent('load');
  sandbox.control.realtime.dropConnections();
  await restart;
  await page.getByRole('tab', {name: ar['packages.intl.menu']}).waitFor();
  await openRoute(page, 'CreatePost');
  // Polls, because the draft may be filled in after the field has appeared.
  await page.waitForFunction(() => document.querySelector('textarea')?.value === 'Half a word');
});

test('dates, relative times and numbers are Macedonian, although Chromium lacks this language', async () => {
  sandbox.world.demoPlayer.settings.language = 'mk';
  const page = await openAppAs();
  await openMenu(page);
  await see(page, '1.200');
  await openRoute(page, 'Matches');
  // The range а-ј goes past я and takes in the Macedonian letter ј, so a month such as "мај"
  // matches.
  await see(page, /^\d+ [а-ј]{3}\.? \d+\sг\., во \d\d:\d\d$/);
  await openRoute(page, 'Notifications');
  await see(page, /^пред \d+ (минут|час|ден)/);
});
