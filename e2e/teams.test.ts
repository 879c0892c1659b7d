/*
 * Takes a team through its whole life on two phones: `demo` owns it, and `Jun` is invited,
 * promoted and removed. Most steps press something in one app, then check the text on a page or
 * the team in `sandbox.world`, which both apps share. Several requests are made to fail first, so
 * that the same action can be repeated and must then work. The steps build on each other and can't
 * be reordered: Jun can't be promoted before he has accepted, for example.
 */
import type {Page} from 'playwright-core';
import {GAMES, getPlayerId} from '#sandbox/world/story';
import {openAppAs, openRoute, press, sandbox, see, seeButton, seeNoMore, tap} from './setup';

async function pickImage(page: Page, kind: 'avatar' | 'cover') {
  await page.getByTestId(`edit_${kind}`).click();
  // The wait starts before the press, because the event fires during it and would otherwise be
  // missed.
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Gallery');
  await (await chooser).setFiles('sandbox/cdn/highlight.jpg');
  await seeNoMore(page, 'Gallery');
}

/**
 * Loads the picture in the page itself. An image outside the document reports its natural size,
 * which is 0 until it has loaded, hence the wait for `decode`.
 */
const getImageSize = (page: Page, url = '') =>
  page.evaluate(async src => {
    const picture = Object.assign(new Image(), {src});
    await picture.decode();
    return [picture.width, picture.height];
  }, url);

/**
 * Opens the menu of the given member, or the team's own menu without one. It returns only once
 * "Cancel" is gone, so that a following call can't press into a sheet that is still closing.
 */
async function chooseAction(page: Page, action: string, member?: string) {
  await (member ? press(page, `More: ${member}`) : page.getByTestId('TeamActionSheet').click());
  await press(page, action);
  await seeNoMore(page, 'Cancel');
}

test('a player creates a team, uploads its pictures, manages a member and deletes the team', async () => {
  const {world, control} = sandbox;
  world.demoPlayer.email_verified = true;
  const [demo, jun] = await Promise.all([openAppAs('demo'), openAppAs('Jun')]);
  const alerts: string[] = [];
  // With a listener in place, Playwright leaves dialogs open until they are answered, and an open
  // one blocks the page. Accepting them also confirms questions, and `alerts` keeps the texts for
  // later checks.
  demo.on('dialog', dialog => {
    alerts.push(dialog.message());
    return dialog.accept();
  });
  // With a method, because the phones also refetch their teams in the background.
  const failNextRequest = (method: 'POST' | 'PUT', message: string) =>
    control.addFault({method, path: '/teams/v1/teams', status: 400, body: {errors: [{message}]}});

  await openRoute(demo, 'Teams');
  await press(demo, 'Create');
  await demo.getByLabel('Name', {exact: true}).fill('Night Shift');
  await demo.getByLabel('Tag', {exact: true}).fill('NITE');
  await press(demo, 'Select a game');
  await demo.getByTestId(GAMES.siege.id).click();
  await seeNoMore(demo, 'Select a game');
  // The first press uses up this fault, so the second press sends the same form again and
  // succeeds.
  failNextRequest('POST', 'That name is taken');
  await press(demo, 'Create');
  await see(demo, 'That name is taken');
  await press(demo, 'Create');
  await seeButton(demo, 'Invite players');
  // Searches again on every call, so later checks see the sandbox's current data, and `undefined`
  // once the team is deleted.
  const findTeam = () =>
    world.teams.getJoinedTeams(getPlayerId('demo')).find(({name}) => name === 'Night Shift');
  const id = findTeam()?.guid ?? '';

  await chooseAction(demo, 'Edit team');
  await pickImage(demo, 'avatar');
  await pickImage(demo, 'cover');
  // Only the cover's path fails, so the first "Save" gets stuck halfway, after the details that
  // don't depend on it.
  control.addFault({path: `/teams/v1/teams/${id}/cover`, status: 400});
  const uploads: string[] = [];
  demo.on(
    'request',
    request =>
      request.method() === 'POST' &&
      request.url().endsWith('/signurl') &&
      uploads.push(request.postDataJSON().target),
  );
  const refused = demo.waitForEvent('dialog');
  await press(demo, 'Save');
  expect((await refused).message()).toMatch('Upload error');
  await press(demo, 'Save');
  await seeNoMore(demo, 'Avatar');
  // Over both presses on "Save", each picture is signed for once, the avatar first. A retry that
  // uploaded the avatar again would add a third entry.
  expect(uploads).toEqual(['teams-avatar', 'teams-cover']);
  // The avatar must be square, and the cover four times as wide as high: 1248 / 312 = 4.
  expect(await getImageSize(demo, findTeam()?.avatar)).toEqual([390, 390]);
  expect(await getImageSize(demo, findTeam()?.cover)).toEqual([1248, 312]);

  await press(demo, 'Invite players');
  // The odd spelling checks that the search ignores case: `jUN` must still find Jun.
  await demo.getByPlaceholder('Search').fill('jUN');
  await see(demo, '1 friends');
  await press(demo, 'Invite');
  await seeButton(demo, 'Request sent');
  await press(demo, 'Back');
  await see(demo, 'Pending');
  await openRoute(jun, 'Notifications');
  await tap(jun, 'Night Shift');
  await press(jun, 'Accept invitation');
  // Nothing is pressed on demo's phone here, so its open page must notice by itself that Jun has
  // accepted.
  await seeNoMore(demo, 'Pending');

  failNextRequest('PUT', 'Not today');
  await chooseAction(demo, 'Promote to officer', 'Jun');
  await see(demo, 'Not today');
  // The refused promotion must not have changed the team. The same action then succeeds, because
  // the fault is used up.
  expect(findTeam()?.officers).toEqual([]);
  await chooseAction(demo, 'Promote to officer', 'Jun');
  await see(demo, 'Jun promoted');
  await seeButton(jun, 'Invite players');

  // Jun is still a member, so this attempt must be refused. The latest dialog has to give the
  // reason, and deleting works only after his removal.
  await chooseAction(demo, 'Delete team');
  expect(alerts.at(-1)).toMatch('You must remove all members');
  await chooseAction(demo, 'Remove', 'Jun');
  await see(demo, 'Jun removed');
  await chooseAction(demo, 'Delete team');
  await see(demo, 'Team deleted');
  // Wait for another team first. Otherwise, the next check could pass on a list that hasn't loaded
  // yet.
  await see(demo, 'Five Alive');
  await seeNoMore(demo, 'Night Shift');
  expect(findTeam()).toBeUndefined();
});
