import type {Store} from '@reduxjs/toolkit';
import type {Page} from 'playwright-core';
import {PRODUCTS} from '#sandbox/world/memberships';
import {playerId} from '#sandbox/world/story';
import {
  loseAnswer,
  openAs,
  openRoute,
  press,
  SANDBOX,
  sandbox,
  see,
  seeButton,
  seeNoMore,
  tap,
} from './phone';
import {routeNext} from './player';

declare const zelvanRemoteControl: {store: Store};

const field = (page: Page, label: string) => page.getByRole('textbox', {name: label, exact: true});
const refuse = (path: string, message: string) =>
  sandbox.control.fail({path, status: 400, body: {errors: [{message}]}});

async function save(page: Page) {
  const answered = page.waitForResponse(answer => answer.request().method() === 'PUT');
  await press(page, 'Save changes');
  await answered;
}

/** The store, with all that hides in its errors, the phone's storage, and what the SDKs have sent. */
async function everythingKept(page: Page): Promise<string> {
  const texts = await page.evaluate(() => {
    const found = new Set<unknown>([zelvanRemoteControl.store.getState(), {...localStorage}]);
    for (const value of found) {
      if (typeof value !== 'object' || value === null) continue;
      for (const key of Object.getOwnPropertyNames(value))
        found.add(key).add(Reflect.get(value, key));
    }
    return [...found].filter(value => typeof value === 'string');
  });
  return JSON.stringify([texts, [...sandbox.control.records]]);
}

test('what is saved stays saved, and a refusal keeps what was typed', async () => {
  const {world} = sandbox;
  const player = world.demoPlayer;
  world.memberships.buy(player, PRODUCTS.premium);
  const page = await openAs('demo');
  await openRoute(page, 'Account');

  await tap(page, 'Address');
  await field(page, 'Address').fill('Quay 1');
  await field(page, 'City').fill('Turku');
  await field(page, 'Postal code').fill('20100');
  refuse(`/users/v1/users/${player.id}`, 'Not today');
  await save(page);
  await see(page, 'Not today');
  await save(page);
  await press(page, 'Cancel');
  await tap(page, 'Quay 1, Turku');
  await field(page, 'City').fill('Oulu');
  await save(page);
  expect(player).toMatchObject({city: 'Oulu', postal_code: '20100'});
  await press(page, 'Cancel');

  await tap(page, 'Match found');
  const heard = page.waitForResponse(/thunder-clap.*\.mp3/);
  await tap(page, 'Thunder clap');
  expect((await heard).ok()).toBe(true);
  await press(page, 'Back');
  await seeNoMore(page, 'Found tone');

  await tap(page, 'Nickname');
  await field(page, 'Nickname').fill('Jun');
  await see(page, 'That nickname is not available.');
  await field(page, 'Nickname').fill('twelve_chars');
  await routeNext(page, /benefits\/nickname/, loseAnswer);
  await press(page, 'Save changes');
  await see(page, 'Personal Details');
  await see(page, 'twelve_chars');

  await page.reload();
  await page.getByRole('tab').first().waitFor();
  await openRoute(page, 'Account');
  for (const text of ['twelve_chars', 'Thunder clap', 'Quay 1, Oulu']) await see(page, text);
});

test('personal details and the timezone outlast one another, and a restart', async () => {
  const page = await openAs('Mirelle');
  await openRoute(page, 'Account');

  await tap(page, 'Name');
  await field(page, 'Name').fill('Mira');
  await field(page, 'Last Name').fill('Holt');
  await save(page);
  await press(page, 'Cancel');
  await tap(page, 'Mira Holt');
  await field(page, 'Last Name').fill('Berg');
  await save(page);
  await press(page, 'Cancel');

  await tap(page, 'Gender');
  await page.getByRole('radio', {name: 'Female', checked: false}).click();
  await page.getByRole('radio', {name: 'Female', checked: true}).waitFor();
  await save(page);
  await press(page, 'Cancel');

  await tap(page, 'Birthday');
  await field(page, 'Day').fill('31');
  await field(page, 'Year').fill('1990');
  await page.getByRole('combobox').click();
  await page.getByRole('radio', {name: 'February'}).click();
  await page.getByRole('button', {name: 'Save changes', disabled: true}).waitFor();
  // As the number pad of an Arabic phone types it.
  await field(page, 'Day').fill('٥');
  await save(page);
  await press(page, 'Cancel');

  await tap(page, 'Timezone');
  await tap(page, /Kathmandu/);
  await press(page, 'Back');

  await tap(page, 'Address');
  await page.getByText('Country', {exact: true}).locator('..').getByRole('button').click();
  await page.getByPlaceholder('Search').filter({visible: true}).last().fill('nepal');
  await tap(page, 'Nepal');
  await press(page, 'Back');
  await see(page, 'Nepal');
  await press(page, 'Cancel');

  const rows = ['Mira Berg', 'Female', '5 2 1990', /Kathmandu/];
  for (const text of rows) await see(page, text);
  await page.reload();
  await page.getByRole('tab').first().waitFor();
  await openRoute(page, 'Account');
  for (const text of rows) await see(page, text);
  await tap(page, 'Address');
  await see(page, 'Nepal');
});

test('a switch goes back when its change is refused', async () => {
  const page = await openAs('Oona');
  const control = (name: string, checked?: boolean) =>
    page.getByRole('switch', {name, checked, disabled: false});

  refuse('/post/v1/users', 'Later');
  await openRoute(page, 'SettingsContentPreferences');
  await press(page, 'Retry');
  const filter = 'Filter sensitive content';
  const wasOn = await control(filter).isChecked();
  refuse('/post/v1/users', 'Not today');
  await control(filter).click();
  await see(page, 'Not today');
  const sent = sandbox.control.calls.filter(({method}) => method === 'PATCH').at(-1);
  expect(sent?.body).toEqual({filter_sensitive_content: !wasOn});
  await control(filter, wasOn).click();
  await control(filter, !wasOn).waitFor();

  await page.waitForFunction(() =>
    Object.keys(localStorage).some(key => key.endsWith('deviceToken')),
  );
  await openRoute(page, 'SettingsNotifications');
  const pushes = 'Push notifications';
  await control(pushes, true).click();
  await control(pushes, false).waitFor();
  await page.evaluate(() => localStorage.setItem('push/permission', 'denied'));
  await control(pushes, false).click();
  await control(pushes, false).waitFor();
});

test('a new e-mail address and a deletion sign out, end the pushes, and keep no password', async () => {
  const {world} = sandbox;
  const [jun, pascal] = await Promise.all([openAs('Jun'), openAs('Pascal')]);
  for (const page of [jun, pascal]) {
    await page.waitForFunction(() =>
      Object.keys(localStorage).some(key => key.endsWith('deviceToken')),
    );
  }
  const friend = {channelId: playerId('Mirelle'), channelType: 'USER'};
  await openRoute(jun, 'Messages', friend);
  await jun.getByRole('textbox').filter({visible: true}).fill('See you');
  await jun.waitForFunction(() => localStorage.getItem('messageDraft')?.includes('See you'));
  await openRoute(jun, 'SettingsEmail');
  await field(jun, 'New email address').fill('new@players.test');
  await field(jun, 'Confirm new email address').fill('new@players.test');
  await jun.getByLabel('Confirm password').fill('open-sesame');
  await save(jun);
  await see(jun, /You cannot change your email address/);
  const kept = await everythingKept(jun);
  expect([kept.includes('invalid_password'), kept.includes('open-sesame')]).toEqual([true, false]);
  await jun.getByLabel('Confirm password').fill('demo');
  await save(jun);
  await seeButton(jun, 'Login');
  expect(world.playerNamed('Jun').email).toBe('new@players.test');
  // Who has to sign in again finds what they were writing.
  expect(await jun.evaluate(() => localStorage.getItem('messageDraft'))).toContain('See you');

  await openRoute(pascal, 'Account');
  const password = pascal.getByLabel('Password');
  await press(pascal, 'Delete Account');
  await password.pressSequentially('open-sesame');
  await press(pascal, 'Delete Account');
  await see(pascal, 'This password is not right');
  expect(await password.inputValue()).toBe('open-sesame');
  expect((await everythingKept(pascal)).includes('open-sesame')).toBe(false);
  await press(pascal, 'Cancel');
  await password.waitFor({state: 'detached'});
  await press(pascal, 'Delete Account');
  expect(await password.inputValue()).toBe('');
  await password.fill('demo');
  await press(pascal, 'Delete Account');
  await see(pascal, 'Your account was deleted successfully');
  await seeButton(pascal, 'Login');
  await password.waitFor({state: 'detached'});
  await pascal.waitForFunction(() => !localStorage.getItem('push/token'));
  expect(world.pushTokens.get(world.playerNamed('Jun').id)?.size).toBe(0);
});

test('a deletion whose answer is lost has deleted the account, and says so', async () => {
  const page = await openAs('Ostrava');
  await openRoute(page, 'Account');
  await press(page, 'Delete Account');
  await page.getByLabel('Password').fill('demo');
  // What the tabs ask for stays unanswered: a refusal of theirs would end the login first.
  await page.route(
    ({href, pathname}) => href.startsWith(SANDBOX) && !/^\/(auth|users)\//.test(pathname),
    () => undefined,
  );
  // Neither the call nor its answer gets through, then the answer alone.
  await routeNext(page, /users\/v2\/users\//, route => route.abort());
  await press(page, 'Delete Account');
  await see(page, 'Something went wrong.');
  // Whether the account is gone can't be told either, until the next try.
  sandbox.control.fail({path: '/users/v1/sessions/me', status: 400});
  await routeNext(page, /users\/v2\/users\//, loseAnswer);
  const told = page.waitForResponse(/sessions\/me/);
  await press(page, 'Delete Account');
  await told;
  await press(page, 'Delete Account');
  await see(page, 'Your account was deleted successfully');
  await seeButton(page, 'Login');
});

test('a deletion that is refused since the login has ended elsewhere is none', async () => {
  const page = await openAs('Mirelle', {clockAheadMs: 0});
  await openRoute(page, 'Account');
  await press(page, 'Delete Account');
  await page.getByLabel('Password').fill('demo');
  // A refused token that has just come is given time, not replaced.
  await page.clock.setSystemTime(Date.now() + 60_000);
  sandbox.world.logins.revoke(sandbox.world.playerNamed('Mirelle').id);
  await press(page, 'Delete Account');
  await seeButton(page, 'Login');
  expect(await page.getByText('Your account was deleted successfully').count()).toBe(0);
});
