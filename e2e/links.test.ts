import type {Page} from 'playwright-core';
import {PAGES} from '#/navigation/links/pages';
import type {navigationRef} from '#/navigation/navigationService';
import type {RouteParams} from '#/navigation/routes/params';
import type {ActivityType} from '#/shell/activity/rows/activityRows';
import type {NotificationCategory} from '#/shell/notifications/notificationTargets';
import type {Item} from '#sandbox/world/feed/item';
import {
  HUBS,
  MISSIONS,
  ORGANIZERS,
  POSTS,
  playerId,
  TEAMS,
  TOURNAMENTS,
} from '#sandbox/world/story';
import {stageMatch} from '../tests/matches';
import {openApp, openAs, openRoute, press, SANDBOX, sandbox, signIn, tell} from './phone';
import {named} from './player';

declare const zelvanRemoteControl: {navigation: typeof navigationRef};

const mail = `${SANDBOX}/en/settings/account?verifyEmail=12`;
const short = `${SANDBOX}/go/mail`;

const hand = (page: Page, event: string, detail: unknown) =>
  page.evaluate(([type, item]) => dispatchEvent(new CustomEvent(type, {detail: item})), [
    event,
    detail,
  ] as [string, unknown]);

/** The screen is there, once, and closing it leads to the app's own first page. */
async function expectScreen(page: Page): Promise<void> {
  const title = page.getByText('Verify your email address');
  await title.waitFor();
  expect(await title.count()).toBe(1);
  await press(page, 'Close');
  await page.getByRole('tab').first().waitFor();
  await title.waitFor({state: 'detached'});
}

test('links and notifications open their screen after the sign-in, at a start and later', async () => {
  await tell('short-links', {code: 'mail', url: mail});
  const page = await openApp(`/?link=${encodeURIComponent(mail)}`);
  await signIn(page);
  await expectScreen(page);

  await hand(page, 'incominglink', short);
  await expectScreen(page);
  await hand(page, 'tappednotification', {ab_uri: mail});
  await expectScreen(page);

  await page.goto(`/?link=${encodeURIComponent(short)}`);
  await expectScreen(page);
  await page.goto(`/?notification=${encodeURIComponent(JSON.stringify({ab_uri: mail}))}`);
  await expectScreen(page);
});

/** A route, and words that it shows only once the servers have told it about its subject. */
type Screen = readonly [route: keyof RouteParams, shows: string | RegExp];

const PLAYER: Screen = ['User', /^\S+ followers?$/];
const FRIEND: Screen = ['User', 'Send Message'];
const POST: Screen = ['Post', 'Clip of the month.'];
const MISSION: Screen = ['Mission', 'Win 5 matches'];
const CUP: Screen = ['Championship', TOURNAMENTS.winterCup.name];
const TEAM: Screen = ['Team', 'Accept invitation'];
const ROOM: Screen = ['Matchroom', 'Open the game'];

async function expectToShow(page: Page, cause: string, [route, shows]: Screen): Promise<void> {
  try {
    await page.waitForFunction(
      name => zelvanRemoteControl.navigation.getCurrentRoute()?.name === name,
      route,
    );
    await named(page, shows).waitFor();
  } catch (error) {
    throw new Error(`${cause} does not open ${route}`, {cause: error});
  }
}

/** Nothing of the screen before is left that could be taken for the next. */
async function startOver(page: Page): Promise<void> {
  await openRoute(page, 'Menu');
  await expectToShow(page, 'Starting over', ['Menu', 'Logout']);
}

test('every page of the web site that the app has opens its screen', async () => {
  const page = await openAs();
  const matchId = stageMatch(sandbox.world, 'READY');
  const {feed} = sandbox.world;
  const [{author}] = feed.postsOf(ORGANIZERS.zelvan.id) as [Item];
  const news = feed.write({author, body: 'The new season is here'});
  const links: Record<string, [address: string, Screen]> = {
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
    'user/:profile/*/*/:id': [`user/${playerId('demo')}/demo/post/${POSTS.clutch.id}`, POST],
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
  expect(Object.keys(links)).toEqual(PAGES.map(({path}) => path));

  for (const [address, screen] of Object.values(links)) {
    await startOver(page);
    await hand(page, 'incominglink', `${SANDBOX}/en/${address}`);
    await expectToShow(page, address, screen);
  }
  sandbox.world.matches.finish(matchId);
});

const NOTIFICATIONS: Record<NotificationCategory, Screen> = {
  championship_time_to_play: ROOM,
  championship_match_notification: ROOM,
  // After these two, since it leads only to a match that the app knows.
  match_checkin: ROOM,
  user_message_sent: ['Messages', 'Message Mirelle'],
  user_friendship_request: FRIEND,
  user_friendship_accepted: FRIEND,
  temporary_team_promoted: TEAM,
  user_team_invite: TEAM,
  championship_checkin_notification: CUP,
  championship_starting_soon_notification: CUP,
  championship_screening_completion_required: CUP,
  championship_subscription_join_requirements_missing_reminder: CUP,
  championship_subscription_removed_unmet_join_requirements: CUP,
  championship_join_requirements_updated: CUP,
  championship_subscription_complete_join_requirements: CUP,
  championship_notification_match_won_next_match_asap: CUP,
  championship_notification_match_lost_next_match_asap: CUP,
  championship_notification_match_bye_next_match_asap: CUP,
  championship_notification_match_won_next_match_scheduled: CUP,
  championship_notification_match_lost_next_match_scheduled: CUP,
  championship_notification_match_bye_next_match_scheduled: CUP,
  championship_notification_championship_won: CUP,
};

test('every category of notification opens its screen', async () => {
  const page = await openAs();
  const data = {
    match_id: stageMatch(sandbox.world, 'READY'),
    user_id: playerId('Mirelle'),
    team_id: TEAMS.paperTigers.id,
    championshipId: TOURNAMENTS.winterCup.id,
  };
  for (const [category, screen] of Object.entries(NOTIFICATIONS)) {
    await startOver(page);
    await hand(page, 'tappednotification', {category, data});
    await expectToShow(page, category, screen);
  }
  sandbox.world.matches.finish(data.match_id);
});

/** A screen, a page of the web site, or nothing: some rows only tell. */
const ACTIVITIES: Record<ActivityType, Screen | string | undefined> = {
  follow: PLAYER,
  user_friendship_accepted: PLAYER,
  platform_relationship_imported: PLAYER,
  user_division_changed: PLAYER,
  user_elo_reverted: PLAYER,
  post_like_created: POST,
  comment_created: POST,
  comment_like_created: POST,
  repost_created: POST,
  mention: POST,
  post_mention: POST,
  user_team_invite: TEAM,
  championship_join_requirements_updated: CUP,
  championship_screening_completion_required: CUP,
  championship_subscription_join_requirements_missing_reminder: CUP,
  championship_user_subscription_removed_unmet_requirements: CUP,
  user_joined_campaign: MISSION,
  user_mission_completed: MISSION,
  reward_not_claimed_reminder: MISSION,
  shop_order_created: '/en/settings/prizes',
  shop_order_expiration_reminder: '/en/settings/prizes',
  drop_status_updated: '/en/settings/drops',
  drop_not_claimed_reminder: '/en/settings/drops',
  championship_user_subscription_removed: undefined,
  tournament_invitation_request: undefined,
  tournament_player_left: undefined,
  referred_user_created: undefined,
  referred_user_processed: undefined,
  user_points_updated: undefined,
  user_ban_notify: undefined,
  user_ban_created: undefined,
  moderation_action: undefined,
  case_review_reminder: undefined,
};

test('every kind of activity has its row, which opens what it tells about', async () => {
  const page = await openAs();
  await page.setViewportSize({width: 390, height: 5000});
  const activities = [...sandbox.world.activities.of(playerId('demo'))];
  expect(new Set(activities.map(({type}) => type))).toEqual(new Set(Object.keys(ACTIVITIES)));
  await openRoute(page, 'Notifications');

  for (const {id, type, created_at} of activities) {
    const age = page.getByTestId(id).getByTestId(created_at);
    await age.waitFor();
    const target = ACTIVITIES[type as ActivityType];
    if (typeof target === 'string') {
      const [site] = await Promise.all([page.waitForEvent('popup'), age.click()]);
      await site.waitForURL(({pathname}) => pathname === target);
      await site.close();
    } else if (target) {
      await age.click();
      await expectToShow(page, type, target);
      await page.evaluate(() => zelvanRemoteControl.navigation.goBack());
      await named(page, target[1]).waitFor({state: 'detached'});
    }
  }
});
