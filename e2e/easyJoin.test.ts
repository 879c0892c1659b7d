import type {Page} from 'playwright-core';
import {openAs, press, sandbox, see, seeButton, seeNoMore, tap} from './phone';
import {failNext, openTournament, tick} from './tournaments';

/** A toast and what lies behind the sheet are called so too. */
const closeSheet = (page: Page) => page.getByText('Close', {exact: true}).click();

const player = (nickname: string) => sandbox.world.playerNamed(nickname);

test('a player joins alone, invites by link, sees the team fill and checks it in', async () => {
  const page = await openAs('Mirelle');
  await page.evaluate(() =>
    Object.assign(navigator, {
      share: async ({url}: ShareData) => sessionStorage.setItem('shared', `${url}`),
    }),
  );
  const cup = await openTournament(page, 'Night Open');
  await seeButton(page, 'View all');
  await tap(page, 'Teams');
  await see(page, 'Misty Wasps');
  await press(page, 'Join tournament');
  await see(page, 'Joined Night Open');
  await page.getByTestId('teamOptions').click();
  await press(page, 'Leave tournament');
  await press(page, 'Disband the team');
  await press(page, 'Join tournament');
  await see(page, 'team_Mirelle');
  await see(page, 'Invite a minimum of 5 players to your team to play.');

  await press(page, 'Invite');
  await press(page, 'Copy link');
  await seeNoMore(page, 'Invite by link');
  const link = await page.evaluate(() => sessionStorage.getItem('shared'));
  const code = link?.split('/en/inv/')[1] ?? '';

  await press(page, 'Manage team');
  for (const friend of ['Tarkin_9', 'Ostrava', 'kilo.byte', 'Jun']) {
    sandbox.world.invitations.accept(code, player(friend));
    await page.getByRole('button', {name: friend}).waitFor();
  }
  await closeSheet(page);
  await see(page, 'You must check-in to confirm your team slot.');

  cup.advance();
  await see(page, /^Closes /);
  failNext('POST');
  await press(page, 'Check-in');
  await see(page, 'Something went wrong.');
  await press(page, 'Check-in');
  await see(page, 'Successfully Checked-in');
  await see(page, 'Ready');

  const teammate = await openAs('Jun');
  // A read that fails doesn't pass for "has not joined", nor for a team that is gone.
  const ownReads = /\/(subscription\/user|registrations)\//;
  await teammate.route(ownReads, route => route.abort());
  await openTournament(teammate, 'Night Open');
  await seeButton(teammate, 'Retry');
  await teammate.unroute(ownReads);
  await teammate.route(/\/registrations\//, route => route.abort());
  await press(teammate, 'Retry');
  await seeNoMore(teammate, 'Join tournament');
  await seeButton(teammate, 'Retry');
  await teammate.unrouteAll();
  await press(teammate, 'Retry');
  await teammate.getByTestId('teamOptions').click();
  await press(teammate, 'Leave tournament');
  await press(teammate, 'Leave team');
  await seeButton(teammate, 'Join tournament');
  await see(page, 'Not ready');
});

test('a captain brings a premade team and changes it; a save that fails keeps the choice', async () => {
  const page = await openAs('demo');
  const cup = await openTournament(page, 'Early Birds');
  await press(page, 'Join tournament');
  await press(page, 'Invite');
  await tap(page, 'Select team');
  await tap(page, 'Five Alive');
  for (const nickname of ['Mirelle', 'Tarkin_9', 'Ostrava', 'kilo.byte'])
    await tick(page, nickname);
  failNext('PATCH');
  await press(page, 'Confirm');
  await see(page, 'Not now');
  await see(page, '5 of 5 selected');
  await press(page, 'Confirm');
  await see(page, 'Successfully added team');

  await press(page, 'Manage team');
  await press(page, 'Edit: Substitutes');
  await tick(page, 'Jun');
  await press(page, 'Confirm');
  await see(page, 'You have unsaved changes');
  await closeSheet(page);
  await see(page, 'Changes will be lost');
  await press(page, 'Back');
  await page.getByRole('combobox', {name: /^Captain/}).click();
  await page.getByRole('radio', {name: 'Ostrava'}).click();
  await press(page, 'Confirm');
  await see(page, 'Confirm captain change');
  failNext('PATCH');
  await press(page, 'Confirm');
  await see(page, 'Not now');
  await press(page, 'Confirm');
  await see(page, 'Your changes have been saved');
  await seeButton(page, 'View team');
  expect(cup.entries.of(player('demo').id)).toMatchObject({
    leader: player('Ostrava').id,
    substitutes: [player('Jun').id],
  });

  // Whose registration is gone can join anew.
  sandbox.world.pushToPlayer(player('demo').id, 'competition_registration_deleted', {
    id: cup.entries.of(player('demo').id)?.registrationId,
  });
  await seeButton(page, 'Join tournament');
  sandbox.control.fail({path: '/competition-signup', status: 404, times: 99});
  const later = await openAs('demo');
  await openTournament(later, 'Early Birds');
  await seeButton(later, 'Join tournament');
});

test('a player passes all three kinds of screening step', async () => {
  const page = await openAs('demo');
  const cup = await openTournament(page, 'Campus Series');
  await press(page, 'Join tournament');
  await press(page, 'Complete join');

  await tap(page, 'Code of conduct');
  await tick(page, 'I will keep to this');
  await press(page, 'Submit');

  const accounts = page.context().waitForEvent('page');
  await tap(page, 'Connect the organizer’s app');
  await (await accounts).getByLabel('Nickname').fill('demo');
  await (await accounts).getByLabel('Password').fill('demo');
  await press(await accounts, 'Continue');
  // A window that is closed between two pages may never report it.
  await see(await accounts, /is connected/);
  await (await accounts).close();

  const platform = page.waitForEvent('popup');
  await tap(page, 'Link your game platform');
  await press(await platform, 'Sign in');

  await press(page, 'Finish');
  await seeButton(page, 'Manage team');
  await seeNoMore(page, 'Complete join');
  expect(cup.screening?.hasPassed(player('demo').id)).toBe(true);

  // Leaving revokes it all.
  await page.getByTestId('teamOptions').click();
  await press(page, 'Leave tournament');
  await press(page, 'Disband the team');
  await press(page, 'Join tournament');
  await press(page, 'Complete join');
  await tap(page, 'Code of conduct');
  await tick(page, 'I will keep to this');
});
