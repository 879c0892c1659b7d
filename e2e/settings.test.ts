/*
 * Changes settings through the app's forms and checks the outcome in three places: on the screen,
 * in the sandbox's world, and in the browser's storage or the app's store. Many steps make a
 * request fail or lose its response first, to see that the app keeps the form's text, restores a
 * switch or reports the true result. Faults and response listeners must be set up before the click
 * that sends the request. Reloads show what outlives a restart.
 */
import type {Store} from '@reduxjs/toolkit';
import type {Page} from 'playwright-core';
import {PRODUCTS} from '#sandbox/world/memberships';
import {getPlayerId} from '#sandbox/world/story';
import {interceptNextRequest} from './pageActions';
import {
  loseResponse,
  openAppAs,
  openRoute,
  press,
  SANDBOX,
  sandbox,
  see,
  seeButton,
  seeNoMore,
  tap,
} from './setup';

declare const zelvanRemoteControl: {store: Store};

/**
 * Without `exact`, Playwright also matches parts of a name, so "Name" would find "Last Name", and
 * "New email address" would find "Confirm new email address".
 */
const getTextField = (page: Page, label: string) =>
  page.getByRole('textbox', {name: label, exact: true});
/**
 * The fault is used up by one request, so repeating the same action succeeds. The app shows the
 * message to the player.
 */
const failNextRequest = (path: string, message: string) =>
  sandbox.control.addFault({path, status: 400, body: {errors: [{message}]}});

async function saveChanges(page: Page) {
  // Listens before the click, so a fast response isn't missed. A failed response counts too, so
  // callers must check the outcome themselves.
  const putResponse = page.waitForResponse(answer => answer.request().method() === 'PUT');
  await press(page, 'Save changes');
  await putResponse;
}

/**
 * Returns every text that could reveal a password: in the store (including the hidden fields of
 * errors), in the browser's storage, and in what the app has sent to analytics services.
 */
async function getAllStoredText(page: Page): Promise<string> {
  const texts = await page.evaluate(() => {
    // A Set also iterates over values added during the loop, so this walks the whole tree of
    // objects. Since it ignores duplicates, circular references can't make it endless.
    const found = new Set<unknown>([zelvanRemoteControl.store.getState(), {...localStorage}]);
    for (const value of found) {
      if (typeof value !== 'object' || value === null) continue;
      // Unlike JSON.stringify, this also finds properties that aren't enumerable, such as an
      // error's message. Keys are collected too, because a text could be used as one.
      for (const key of Object.getOwnPropertyNames(value))
        found.add(key).add(Reflect.get(value, key));
    }
    return [...found].filter(value => typeof value === 'string');
  });
  return JSON.stringify([texts, [...sandbox.control.records]]);
}

test('saved settings are kept after a restart, and a failed request keeps the form’s text', async () => {
  const {world} = sandbox;
  const player = world.demoPlayer;
  world.memberships.buy(player, PRODUCTS.premium);
  const page = await openAppAs('demo');
  await openRoute(page, 'Account');

  await tap(page, 'Address');
  await getTextField(page, 'Address').fill('Quay 1');
  await getTextField(page, 'City').fill('Turku');
  await getTextField(page, 'Postal code').fill('20100');
  // Only the first save fails. The second one sends the same text without filling in the fields
  // again, which works only if the form has kept it.
  failNextRequest(`/users/v1/users/${player.id}`, 'Not today');
  await saveChanges(page);
  await see(page, 'Not today');
  await saveChanges(page);
  await press(page, 'Cancel');
  await tap(page, 'Quay 1, Turku');
  await getTextField(page, 'City').fill('Oulu');
  await saveChanges(page);
  // The second visit to the form changed only the city, so the postal code shows that saving
  // didn't drop the other fields.
  expect(player).toMatchObject({city: 'Oulu', postal_code: '20100'});
  await press(page, 'Cancel');

  await tap(page, 'Match found');
  const soundResponse = page.waitForResponse(/thunder-clap.*\.mp3/);
  await tap(page, 'Thunder clap');
  expect((await soundResponse).ok()).toBe(true);
  await press(page, 'Back');
  await seeNoMore(page, 'Found tone');

  await tap(page, 'Nickname');
  // Another player in the sandbox already has this nickname.
  await getTextField(page, 'Nickname').fill('Jun');
  await see(page, 'That nickname is not available.');
  await getTextField(page, 'Nickname').fill('twelve_chars');
  // The server handles this request, but the app gets no answer. It must still end up showing the
  // new nickname.
  await interceptNextRequest(page, /benefits\/nickname/, loseResponse);
  await press(page, 'Save changes');
  await see(page, 'Personal Details');
  await see(page, 'twelve_chars');

  await page.reload();
  await page.getByRole('tab').first().waitFor();
  await openRoute(page, 'Account');
  for (const text of ['twelve_chars', 'Thunder clap', 'Quay 1, Oulu']) await see(page, text);
});

test('saving one personal detail keeps the others, also after a restart', async () => {
  const page = await openAppAs('Mirelle');
  await openRoute(page, 'Account');

  await tap(page, 'Name');
  await getTextField(page, 'Name').fill('Mira');
  await getTextField(page, 'Last Name').fill('Holt');
  await saveChanges(page);
  await see(page, 'Your account has been successfully updated');
  // `count` doesn't wait, so the success message must be visible before this check means anything.
  expect(await page.getByRole('button', {name: 'Close'}).count()).toBe(0);
  await press(page, 'Cancel');
  await tap(page, 'Mira Holt');
  await getTextField(page, 'Last Name').fill('Berg');
  await saveChanges(page);
  await press(page, 'Cancel');

  await tap(page, 'Gender');
  // Looking for the unchecked radio button first makes sure that the click really changes
  // something.
  await page.getByRole('radio', {name: 'Female', checked: false}).click();
  await page.getByRole('radio', {name: 'Female', checked: true}).waitFor();
  await saveChanges(page);
  await press(page, 'Cancel');

  await tap(page, 'Birthday');
  await getTextField(page, 'Day').fill('31');
  await getTextField(page, 'Year').fill('1990');
  await page.getByRole('combobox').click();
  await page.getByRole('radio', {name: 'February'}).click();
  // 31 February doesn't exist, so saving must be impossible. With the day replaced by an Arabic 5,
  // the date is valid and later appears as "5 2 1990".
  await page.getByRole('button', {name: 'Save changes', disabled: true}).waitFor();
  // Arabic phones type such digits on their number pad.
  await getTextField(page, 'Day').fill('٥');
  await saveChanges(page);
  await press(page, 'Cancel');

  await tap(page, 'Timezone');
  await tap(page, /Kathmandu/);
  await press(page, 'Back');

  await tap(page, 'Address');
  // The button is found through the parent of the label "Country".
  await page.getByText('Country', {exact: true}).locator('..').getByRole('button').click();
  await page.getByPlaceholder('Search').filter({visible: true}).last().fill('nepal');
  await tap(page, 'Nepal');
  await press(page, 'Back');
  await see(page, 'Nepal');
  await press(page, 'Cancel');

  // Checked before and after the reload, so a value that only the running app knew would be
  // noticed.
  const rows = ['Mira Berg', 'Female', '5 2 1990', /Kathmandu/];
  for (const text of rows) await see(page, text);
  await page.reload();
  await page.getByRole('tab').first().waitFor();
  await openRoute(page, 'Account');
  for (const text of rows) await see(page, text);
  await tap(page, 'Address');
  await see(page, 'Nepal');
});

test('a switch returns to its previous state when the request fails', async () => {
  const page = await openAppAs('Oona');
  // Matches only an enabled switch. If `checked` is left out, either state matches.
  const getSwitch = (name: string, checked?: boolean) =>
    page.getByRole('switch', {name, checked, disabled: false});

  // This fault hits the loading of the preferences, hence the retry. The next one, for the same
  // path, hits the change itself.
  failNextRequest('/post/v1/users', 'Later');
  await openRoute(page, 'SettingsContentPreferences');
  await press(page, 'Retry');
  const filter = 'Filter sensitive content';
  const wasOn = await getSwitch(filter).isChecked();
  failNextRequest('/post/v1/users', 'Not today');
  await getSwitch(filter).click();
  await see(page, 'Not today');
  // The last PATCH is the one that failed. Its body must contain the changed setting alone.
  const patchRequest = sandbox.control.requests.filter(({method}) => method === 'PATCH').at(-1);
  expect(patchRequest?.body).toEqual({filter_sensitive_content: !wasOn});
  // This locator finds the switch only once it is back in its old state. If it was on, the failed
  // click returns it to on, and this click turns it off for good.
  await getSwitch(filter, wasOn).click();
  await getSwitch(filter, !wasOn).waitFor();

  await page.waitForFunction(() =>
    Object.keys(localStorage).some(key => key.endsWith('deviceToken')),
  );
  await openRoute(page, 'SettingsNotifications');
  const pushes = 'Push notifications';
  await getSwitch(pushes, true).click();
  await getSwitch(pushes, false).waitFor();
  // With the permission denied, an attempt to turn the notifications on must leave the switch off.
  await page.evaluate(() => localStorage.setItem('push/permission', 'denied'));
  await getSwitch(pushes, false).click();
  await getSwitch(pushes, false).waitFor();
});

test('changing the email address and deleting the account sign out and store no password', async () => {
  const {world} = sandbox;
  const [jun, pascal] = await Promise.all([openAppAs('Jun'), openAppAs('Pascal')]);
  // Both devices must have a token first. Otherwise, the checks at the end, that signing out
  // removes it, would prove nothing.
  for (const page of [jun, pascal]) {
    await page.waitForFunction(() =>
      Object.keys(localStorage).some(key => key.endsWith('deviceToken')),
    );
  }
  const friend = {channelId: getPlayerId('Mirelle'), channelType: 'USER'};
  await openRoute(jun, 'Messages', friend);
  await jun.getByRole('textbox').filter({visible: true}).fill('See you');
  // Wait until the draft is stored, because the next step leaves the chat.
  await jun.waitForFunction(() => localStorage.getItem('messageDraft')?.includes('See you'));
  await openRoute(jun, 'SettingsEmail');
  await getTextField(jun, 'New email address').fill('new@players.test');
  await getTextField(jun, 'Confirm new email address').fill('new@players.test');
  await jun.getByLabel('Confirm password').fill('open-sesame');
  await saveChanges(jun);
  await see(jun, /You cannot change your email address/);
  const storedText = await getAllStoredText(jun);
  // Finding the error's code proves that the search reaches the fields of errors. Only then does
  // the absence of the password mean something.
  expect([storedText.includes('invalid_password'), storedText.includes('open-sesame')]).toEqual([
    true,
    false,
  ]);
  await jun.getByLabel('Confirm password').fill('demo');
  await saveChanges(jun);
  await seeButton(jun, 'Login');
  expect(world.getPlayerByNickname('Jun').email).toBe('new@players.test');
  // The draft must be kept, because the player was signed out in the middle of writing.
  expect(await jun.evaluate(() => localStorage.getItem('messageDraft'))).toContain('See you');

  await openRoute(pascal, 'Account');
  const password = pascal.getByRole('dialog', {name: 'Delete Account'}).getByLabel('Password');
  // The first press opens the dialog, and the second one, after typing, confirms.
  await press(pascal, 'Delete Account');
  await password.pressSequentially('open-sesame');
  await press(pascal, 'Delete Account');
  await see(pascal, 'This password is not right');
  // A wrong password stays in the field so that it can be corrected, but it must not appear in any
  // stored text.
  expect(await password.inputValue()).toBe('open-sesame');
  expect((await getAllStoredText(pascal)).includes('open-sesame')).toBe(false);
  await press(pascal, 'Cancel');
  // The old field must be gone before the dialog opens again, or the check for an empty field
  // could read the old one.
  await password.waitFor({state: 'detached'});
  await press(pascal, 'Delete Account');
  expect(await password.inputValue()).toBe('');
  await password.fill('demo');
  await press(pascal, 'Delete Account');
  await see(pascal, 'Your account was deleted successfully');
  await seeButton(pascal, 'Login');
  await password.waitFor({state: 'detached'});
  expect(await pascal.getByRole('button', {name: 'Close'}).count()).toBe(0);
  await pascal.waitForFunction(() => !localStorage.getItem('push/token'));
  // The player's entry must exist and be empty. A missing entry would give undefined and fail.
  expect(world.pushTokens.get(world.getPlayerByNickname('Jun').id)?.size).toBe(0);
});

test('the app confirms that the account was deleted even if the response was lost', async () => {
  const page = await openAppAs('Ostrava');
  await openRoute(page, 'Account');
  await press(page, 'Delete Account');
  await page.getByLabel('Password').fill('demo');
  // Don't respond to other requests. They would fail once the account is deleted, and the app would
  // sign the player out before it shows the result.
  await page.route(
    ({href, pathname}) => href.startsWith(SANDBOX) && !/^\/(auth|users)\//.test(pathname),
    () => undefined,
  );
  // The first request doesn't reach the server. The second one does, but its response is lost.
  await interceptNextRequest(page, /users\/v2\/users\//, route => route.abort());
  await press(page, 'Delete Account');
  await see(page, 'Something went wrong.');
  // The app then checks whether the account still exists. This check fails once too.
  sandbox.control.addFault({path: '/users/v1/sessions/me', status: 400});
  await interceptNextRequest(page, /users\/v2\/users\//, loseResponse);
  // Waits for the failed session check, so that the last press comes after it. By then the account
  // no longer exists, and the app must report this as success.
  const sessionResponse = page.waitForResponse(/sessions\/me/);
  await press(page, 'Delete Account');
  await sessionResponse;
  await press(page, 'Delete Account');
  await see(page, 'Your account was deleted successfully');
  await seeButton(page, 'Login');
});

test('the app does not claim that the account was deleted if only the login was revoked', async () => {
  const page = await openAppAs('Mirelle', {clockAheadMs: 0});
  await openRoute(page, 'Account');
  await press(page, 'Delete Account');
  await page.getByLabel('Password').fill('demo');
  // Advance the clock, because the app doesn't replace a rejected token that it has just received.
  await page.clock.setSystemTime(Date.now() + 60_000);
  // Revoked while the dialog is open, so the deletion is rejected although the account still
  // exists.
  sandbox.world.logins.revokeLogins(sandbox.world.getPlayerByNickname('Mirelle').id);
  await press(page, 'Delete Account');
  await seeButton(page, 'Login');
  // Checked only after the login button is visible, because `count` reads the page at once.
  expect(await page.getByText('Your account was deleted successfully').count()).toBe(0);
});
