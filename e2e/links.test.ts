/*
 * Checks that links and notifications lead to the right screen, whether they start the app or
 * reach it while it runs. At the start they are passed in the page's address as `link` or
 * `notification`; in the running app they arrive as window events. The sandbox supplies the
 * content behind each address, and `expectScreen` compares the open route and a text on it. The
 * table of sample links is tied to the app's own list of linked pages.
 */
import type {Page} from 'playwright-core';
import {PAGES} from '#/navigation/links/linkedPages';
import type {FeedItem} from '#sandbox/world/feed/item';
import {
  getPlayerId,
  HUBS,
  MISSIONS,
  ORGANIZERS,
  POSTS,
  TEAMS,
  TOURNAMENTS,
} from '#sandbox/world/story';
import {stageMatch} from '../tests/stageMatch';
import {
  CUP,
  dispatchWindowEvent,
  type ExpectedScreen,
  expectScreen,
  FRIEND,
  MISSION,
  openMenuScreen,
  POST,
  ROOM,
  TEAM,
} from './expectedScreens';
import {
  openApp,
  openAppAs,
  openRoute,
  press,
  runSandboxCommand,
  SANDBOX,
  sandbox,
  see,
  signIn,
} from './setup';

const MAIL_LINK = `${SANDBOX}/en/settings/account?verifyEmail=12`;
const SHORT_LINK = `${SANDBOX}/go/mail`;

/** Expects that the screen was opened only once, and that closing it leads to the app's tabs. */
async function expectVerifyEmailScreen(page: Page): Promise<void> {
  const title = page.getByText('Verify your email address');
  await title.waitFor();
  // Counted after the first one has appeared, so a screen that was opened twice fails here.
  expect(await title.count()).toBe(1);
  await press(page, 'Close');
  await page.getByRole('tab').first().waitFor();
  // The title must leave the document, because a screen that is merely covered would still be
  // open.
  await title.waitFor({state: 'detached'});
}

test('links and notifications open their screen after signing in, at the start and in the running app', async () => {
  // Registers the short address, so that the app has to resolve it to the mail link before it can
  // choose a screen.
  await runSandboxCommand('short-links', {code: 'mail', url: MAIL_LINK});
  // The link comes before the login, so it has to be remembered until the player has signed in.
  const page = await openApp(`/?link=${encodeURIComponent(MAIL_LINK)}`);
  await signIn(page);
  await expectVerifyEmailScreen(page);

  await dispatchWindowEvent(page, 'incominglink', SHORT_LINK);
  await expectVerifyEmailScreen(page);
  await dispatchWindowEvent(page, 'tappednotification', {ab_uri: MAIL_LINK});
  await expectVerifyEmailScreen(page);

  // Loading a new address starts the app again, this time with the player already signed in.
  await page.goto(`/?link=${encodeURIComponent(SHORT_LINK)}`);
  await expectVerifyEmailScreen(page);
  await page.goto(`/?notification=${encodeURIComponent(JSON.stringify({ab_uri: MAIL_LINK}))}`);
  await expectVerifyEmailScreen(page);
});

test('links to the website open the matching screens', async () => {
  const page = await openAppAs();
  const matchId = stageMatch(sandbox.world, 'READY');
  const {feed} = sandbox.world;
  // The author is taken from one of the organizer's posts, so that the new post appears under the
  // organizer's profile.
  const [{author}] = feed.getPostsByProfile(ORGANIZERS.zelvan.id) as [FeedItem];
  const news = feed.publish({author, body: 'The new season is here'});
  // The keys are the path patterns of `PAGES`, and each value holds an address that fits the
  // pattern and the screen it should open.
  const links: Record<string, [address: string, ExpectedScreen]> = {
    'organizers/:id': [
      `organizers/${ORGANIZERS.zelvan.id}/zelvan`,
      ['Organizer', 'Pinned by ZELVAN'],
    ],
    'players/:nickname': ['players/Mirelle', FRIEND],
    'players-modal/:nickname': ['players-modal/Mirelle', FRIEND],
    'create-team': ['create-team', ['CreateTeam', 'Select a game']],
    ':gameId/room/:matchId': [`cs2/room/${matchId}`, ROOM],
    'organizer/:profile/*/*/:id': [
      `organizer/${ORGANIZERS.zelvan.id}/zelvan/post/${news.id}`,
      ['Post', 'The new season is here'],
    ],
    'user/:profile/*/*/:id': [`user/${getPlayerId('demo')}/demo/post/${POSTS.clutch.id}`, POST],
    'missions/:id': [`missions/${MISSIONS.fiveWins.id}`, MISSION],
    'championship/:id': [`championship/${TOURNAMENTS.winterCup.id}/winter-cup`, CUP],
    'teams/:id': [`teams/${TEAMS.paperTigers.id}`, TEAM],
    'hub/:id': [`hub/${HUBS.emberNights.id}/ember-nights`, ['Hub', 'Description']],
    'inv/:inviteCode': ['inv/inner-circle', ['AcceptInvite', 'Mirelle has invited you to join']],
    'register-game/:id': ['register-game/pubgmobile', ['CurrentGame', 'Hubs']],
    ':id/tournaments': ['cs2/tournaments', ['CurrentGame', 'Featured tournaments']],
    'settings/account': [
      'settings/account?verifyEmail=12',
      ['VerifyEmail', 'Verify your email address'],
    ],
  };
  // Compares the order too. A page that is added to the app fails here until it has a sample link
  // at the same position.
  expect(Object.keys(links)).toEqual(PAGES.map(({path}) => path));

  for (const [address, screen] of Object.values(links)) {
    // Goes back to the menu first. Some links share a screen, such as the two for Mirelle's
    // profile, and the second would pass without doing anything if the first were still open.
    await openMenuScreen(page);
    await dispatchWindowEvent(page, 'incominglink', `${SANDBOX}/en/${address}`);
    await expectScreen(page, address, screen);
  }
  sandbox.world.matches.finish(matchId);
});

test("a link to a game's page keeps unsaved teams, comments and posts", async () => {
  const page = await openAppAs();
  const {id} = POSTS.clutch;
  // The post form has to stay last, because the steps after the loop send the form that was opened
  // last.
  const forms = [
    ['CreateTeam', {}, page.getByLabel('Name', {exact: true})],
    ['Post', {id, feedId: `${getPlayerId('demo')}_user`}, page.getByPlaceholder('Write a comment')],
    ['CreatePost', undefined, page.getByPlaceholder('Post to your friends')],
  ] as const;
  for (const [route, params, field] of forms) {
    await openRoute(page, route, params);
    await field.fill('Half a word');
    await dispatchWindowEvent(page, 'incominglink', `${SANDBOX}/en/cs2/tournaments`);
    await expectScreen(page, 'A link', ['CurrentGame', 'Featured tournaments']);
    // Opens the form anew after the link has led away from it, so the text has to come from what
    // the app has kept.
    await openRoute(page, route, params);
    // Reads the fields in the page and polls, since the text may be restored after the form
    // appears. One matching field is enough.
    await page.waitForFunction(() =>
      [...document.querySelectorAll('input, textarea')].some(
        field => (field as HTMLInputElement).value === 'Half a word',
      ),
    );
  }
  // After a post was sent, the form must be empty.
  await press(page, 'Post');
  await see(page, 'Half a word');
  await openRoute(page, 'CreatePost');
  expect(await page.getByPlaceholder('Post to your friends').inputValue()).toBe('');
});

test('a link to deleted content shows that it is no longer available', async () => {
  const page = await openAppAs();
  // Shaped like a real id, so the addresses match their patterns and only the content is missing.
  const id = '00000099-5a5a-4a5a-8a5a-000000000000';
  const links: [string, ExpectedScreen[0]][] = [
    [`missions/${id}`, 'Mission'],
    [`hub/${id}/gone`, 'Hub'],
    [`championship/${id}/gone`, 'Championship'],
    [`teams/${id}`, 'Team'],
    [`cs2/room/${id}`, 'Matchroom'],
  ];
  // The five links lead to five different routes, so the screen of the previous link can't pass
  // for the next one.
  for (const [address, route] of links) {
    await dispatchWindowEvent(page, 'incominglink', `${SANDBOX}/en/${address}`);
    await expectScreen(page, address, [route, 'No longer available']);
  }
});
