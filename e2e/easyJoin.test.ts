/*
 * Plays tournament sign-up through the app's pages as named players and compares what they see
 * with the state of the shared sandbox. A test acts for one player in the browser and plays the
 * rest directly: friends accept invitations through `sandbox.world`, and the tournament object
 * returned by `openTournament` is advanced or inspected. Faults are set up right before the step
 * that should meet them, after a wait has shown that the earlier step is done. Moving such a line
 * can make the fault hit a different request.
 */
import type {Page} from 'playwright-core';
import {interceptNextRequest, openWindowBeforeResponse, waitUntilClosed} from './pageActions';
import {openAppAs, press, sandbox, see, seeButton, seeNoMore, tap} from './setup';
import {failNextRequest, openTournament, toggleCheckbox} from './tournamentActions';

/** Finds the sheet's button by its text, because other elements are labeled "Close" too. */
const closeSheet = (page: Page) => page.getByText('Close', {exact: true}).click();

/**
 * Reads `sandbox.world` at the time of the call, so the lookup uses the world that is in place
 * while the test runs.
 */
const getPlayer = (nickname: string) => sandbox.world.getPlayerByNickname(nickname);

test('the tabs stay in place while a tournament loads, and the first press on “Join tournament” joins', async () => {
  const page = await openAppAs('demo');
  const getTabPosition = async () =>
    (await page.getByRole('tab', {name: 'Teams'}).boundingBox())?.y;
  let positionWhileLoading: number | undefined;
  // The handler has to be installed before the tournament opens. While it runs, the response is
  // still outstanding, so the position it measures belongs to the loading state. `fallback` then
  // lets the request continue. The pattern ends after one segment: it matches
  // `/v1/championship/42` but not `/v1/championship/42/teams`.
  await interceptNextRequest(page, /\/v1\/championship\/[^/]+$/, async route => {
    positionWhileLoading = await getTabPosition();
    await route.fallback();
  });
  await openTournament(page, 'Night Open');
  const joinButton = page.getByRole('button', {name: 'Join tournament', exact: true});
  await joinButton.waitFor();
  expect(await getTabPosition()).toBe(positionWhileLoading);
  // A single click without a retry: if the press got lost because the page was still moving, the
  // message below would never appear.
  await joinButton.click();
  await see(page, 'Joined Night Open');
});

test('a player joins alone, invites others by link and checks the full team in', async () => {
  const page = await openAppAs('Mirelle');
  await page.evaluate(() =>
    Object.assign(navigator, {
      // Replaces the system's share dialog, which a test can't read, and keeps the link in
      // `sessionStorage`, where a later `evaluate` finds it. The replacement belongs to the
      // current document, so a reload before "Copy link" would remove it.
      share: async ({url}: ShareData) => sessionStorage.setItem('shared', `${url}`),
    }),
  );
  const tournament = await openTournament(page, 'Night Open');
  await seeButton(page, 'View all');
  await tap(page, 'Teams');
  await see(page, 'Misty Wasps');
  await press(page, 'Join tournament');
  await see(page, 'Joined Night Open');
  // Leaves and joins once more, so the rest of the test runs with a team made after an earlier one
  // was disbanded.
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
  // The code is what follows the marker: `<origin>/en/inv/abc` gives `abc`.
  const code = link?.split('/en/inv/')[1] ?? '';

  await press(page, 'Manage team');
  // Four friends and Mirelle make the minimum of five. Waiting for each friend's button checks
  // that the open sheet follows the world without a reload.
  for (const friend of ['Tarkin_9', 'Ostrava', 'kilo.byte', 'Jun']) {
    sandbox.world.invitations.accept(code, getPlayer(friend));
    await page.getByRole('button', {name: friend}).waitFor();
  }
  await closeSheet(page);
  await see(page, 'You must check-in to confirm your team slot.');

  tournament.advance();
  await see(page, /^Closes /);
  // Set up after the check-in has visibly opened, so that the failing POST is the one sent by the
  // next press. The second press must then succeed from the same screen.
  failNextRequest('POST');
  await press(page, 'Check-in');
  await see(page, 'Something went wrong.');
  await press(page, 'Check-in');
  await see(page, 'Successfully Checked-in');
  await see(page, 'Ready');

  const teammate = await openAppAs('Jun');
  // After a failed request, the app must not assume that the player hasn't joined or has no team.
  const ownReads = /\/(subscription\/user|registrations)\//;
  // Both reads fail at first, so the app knows nothing about Jun and has to offer "Retry".
  await teammate.route(ownReads, route => route.abort());
  await openTournament(teammate, 'Night Open');
  await seeButton(teammate, 'Retry');
  await teammate.unroute(ownReads);
  // Now just the registrations fail. The app can learn that Jun has joined, so "Join tournament"
  // must go, but his team is still unknown and "Retry" has to stay.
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
  // This is Mirelle's window, which was not reloaded: with Jun gone, four of five players remain
  // and the team loses its ready state.
  await see(page, 'Not ready');
});

test('a captain joins with a premade team and edits it, and a failed request keeps the changes', async () => {
  const page = await openAppAs('demo');
  const tournament = await openTournament(page, 'Early Birds');
  await press(page, 'Join tournament');
  await press(page, 'Invite');
  await tap(page, 'Select team');
  await tap(page, 'Five Alive');
  // Four ticks lead to "5 of 5 selected" below, because demo already counts as selected.
  for (const nickname of ['Mirelle', 'Tarkin_9', 'Ostrava', 'kilo.byte'])
    await toggleCheckbox(page, nickname);
  // After the failed PATCH the selection must still be complete, so the second "Confirm" works
  // without ticking anyone again.
  failNextRequest('PATCH');
  await press(page, 'Confirm');
  await see(page, 'Not now');
  await see(page, '5 of 5 selected');
  await press(page, 'Confirm');
  await see(page, 'Successfully added team');

  await press(page, 'Manage team');
  await press(page, 'Edit: Substitutes');
  await toggleCheckbox(page, 'Jun');
  await press(page, 'Confirm');
  await see(page, 'You have unsaved changes');
  // Closing with unsaved changes must ask first. "Back" returns to the edited team, and the final
  // check on `substitutes` proves that Jun survived this detour.
  await closeSheet(page);
  await see(page, 'Changes will be lost');
  await press(page, 'Back');
  await page.getByRole('combobox', {name: /^Captain/}).click();
  await page.getByRole('radio', {name: 'Ostrava'}).click();
  await press(page, 'Confirm');
  await see(page, 'Confirm captain change');
  failNextRequest('PATCH');
  await press(page, 'Confirm');
  await see(page, 'Not now');
  await press(page, 'Confirm');
  await see(page, 'Your changes have been saved');
  await seeButton(page, 'View team');
  // Checks the stored entry and not just the message: the new captain and the substitute chosen
  // earlier arrived together.
  expect(tournament.entries.findByPlayer(getPlayer('demo').id)).toMatchObject({
    leader: getPlayer('Ostrava').id,
    substitutes: [getPlayer('Jun').id],
  });

  // A player whose registration was deleted can join again.
  sandbox.world.emitToPlayer(getPlayer('demo').id, 'competition_registration_deleted', {
    id: tournament.entries.findByPlayer(getPlayer('demo').id)?.registrationId,
  });
  await seeButton(page, 'Join tournament');
  // A 404 for the signup must read as "not joined" and not as an error, so a fresh window still
  // offers the button. The high count covers repeated requests.
  sandbox.control.addFault({path: '/competition-signup', status: 404, times: 99});
  const newWindow = await openAppAs('demo');
  await openTournament(newWindow, 'Early Birds');

  // The tournament is deleted while its page is open.
  const path = `/championships/v1/championship/${tournament.id}`;
  // The button has to be there before the fault is added. Otherwise the page itself would fail to
  // load, and the press would not be what finds the tournament gone.
  await seeButton(newWindow, 'Join tournament');
  sandbox.control.addFault({path, status: 404, times: 99});
  await press(newWindow, 'Join tournament');
  await see(newWindow, 'No longer available');
});

test('a player completes all three types of screening steps', async () => {
  const page = await openAppAs('demo');
  const tournament = await openTournament(page, 'Campus Series');
  await press(page, 'Join tournament');
  await press(page, 'Complete join');

  await tap(page, 'Code of conduct');
  await toggleCheckbox(page, 'I will keep to this');
  await press(page, 'Submit');

  const openOrganizerPage = () =>
    openWindowBeforeResponse(page, /\/spaces\/v1\/spaces\//, () =>
      tap(page, 'Connect the organizer’s app'),
    );
  // The first attempt is refused, and its window has to close. The step must then be usable again,
  // since the next call taps the same entry.
  sandbox.control.addFault({path: '/spaces/v1/spaces/', status: 400});
  await waitUntilClosed(await openOrganizerPage());
  const organizerWindow = await openOrganizerPage();
  await organizerWindow.getByLabel('Nickname').fill('demo');
  await organizerWindow.getByLabel('Password').fill('demo');
  // Without an opener, the organizer's page can't reach or navigate the window of the app.
  expect(await organizerWindow.evaluate(() => window.opener)).toBeNull();
  await press(organizerWindow, 'Continue');
  // Let the page load first. If a window is closed while it is loading, the app may never notice.
  await see(organizerWindow, /is connected/);
  await organizerWindow.close();

  // Starts waiting before the tap and is awaited afterwards, because a popup that opens during the
  // tap would otherwise be missed.
  const platformWindow = page.waitForEvent('popup');
  await tap(page, 'Link your game platform');
  await press(await platformWindow, 'Sign in');

  await press(page, 'Finish');
  await seeButton(page, 'Manage team');
  await seeNoMore(page, 'Complete join');
  expect(tournament.screening?.hasPassed(getPlayer('demo').id)).toBe(true);

  // Leaving the tournament resets all screening steps.
  await page.getByTestId('teamOptions').click();
  // Once the player has joined again, the code of conduct must show its checkbox anew, although it
  // was accepted before.
  await press(page, 'Leave tournament');
  await press(page, 'Disband the team');
  await press(page, 'Join tournament');
  await press(page, 'Complete join');
  await tap(page, 'Code of conduct');
  await toggleCheckbox(page, 'I will keep to this');
});
