/*
 * Checks where notifications and activities lead, using tables that map each kind to its expected
 * screen or web page. The tests walk through these tables in a single window, so each step has to
 * leave the previous screen before the next one is checked. Otherwise, a screen that is still open
 * from the step before could pass for a new one. A further test taps a notification while changed
 * filters are still waiting to be applied.
 */
import type {navigationRef} from '#/navigation/navigationService';
import type {ActivityType} from '#/shell/activity/rows/activityRows';
import type {NotificationCategory} from '#/shell/notifications/notificationTargets';
import {GAMES, getPlayerId, TEAMS, TOURNAMENTS} from '#sandbox/world/story';
import {stageMatch} from '../tests/stageMatch';
import {
  CUP,
  dispatchWindowEvent,
  type ExpectedScreen,
  expectScreen,
  FRIEND,
  MISSION,
  openMenuScreen,
  PLAYER,
  POST,
  ROOM,
  TEAM,
} from './expectedScreens';
import {getByTextOrLabel} from './pageActions';
import {openAppAs, openRoute, press, sandbox, tap} from './setup';

/**
 * Exists only in the app's page, so it can be used only inside `page.evaluate`.
 */
declare const zelvanRemoteControl: {navigation: typeof navigationRef};

/**
 * The type demands an entry for every category, so a new one doesn't compile without its screen.
 * The entries are tested in the order written here.
 */
const NOTIFICATIONS: Record<NotificationCategory, ExpectedScreen> = {
  championship_time_to_play: ROOM,
  championship_match_notification: ROOM,
  // This category must come after the two above, because it opens only matches that were loaded.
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
  const page = await openAppAs();
  // One object serves all categories, and holds an id for each kind of screen that they open.
  const data = {
    match_id: stageMatch(sandbox.world, 'READY'),
    user_id: getPlayerId('Mirelle'),
    team_id: TEAMS.paperTigers.id,
    championshipId: TOURNAMENTS.winterCup.id,
  };
  for (const [category, screen] of Object.entries(NOTIFICATIONS)) {
    // Many neighbouring categories share a screen. Without leaving it first, a tap that does
    // nothing would still pass.
    await openMenuScreen(page);
    await dispatchWindowEvent(page, 'tappednotification', {category, data});
    await expectScreen(page, category, screen);
  }
  sandbox.world.matches.finish(data.match_id);
});

test('a tapped notification opens its screen even if there are unapplied filters', async () => {
  const page = await openAppAs();
  await tap(page, GAMES.pubgMobile.name);
  await page.getByRole('tab', {name: 'Tournaments', exact: true}).click();
  await press(page, 'Filters, 1');
  // Changes a filter without applying it, so the filters are still open when the notification
  // arrives.
  await press(page, 'Upcoming');
  const data = {user_id: getPlayerId('Mirelle')};
  await dispatchWindowEvent(page, 'tappednotification', {
    category: 'user_friendship_accepted',
    data,
  });
  // The click succeeds only if nothing covers the button, so the filters must be out of the way.
  await press(page, 'Send Message');
});

/** The screen or website page that a press on each activity opens, if any. */
const ACTIVITIES: Record<ActivityType, ExpectedScreen | string | undefined> = {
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
  sheriff_action: undefined,
  judge_case_reminder: undefined,
};

test('every type of activity is listed and opens its screen or web page', async () => {
  const page = await openAppAs();
  // The window is tall enough for the whole list, because lists may render only the rows near the
  // screen.
  await page.setViewportSize({width: 390, height: 5000});
  // Copies the list, so that the loop doesn't depend on changes that the presses cause in the
  // world.
  const activities = [...sandbox.world.activities.getActivities(getPlayerId('demo'))];
  // Works in both directions: a type without an activity in the sandbox fails, and so does an
  // activity whose type isn't in the table. Several activities of one type are fine.
  expect(new Set(activities.map(({type}) => type))).toEqual(new Set(Object.keys(ACTIVITIES)));
  await openRoute(page, 'Notifications');

  for (const {id, type, created_at} of activities) {
    const age = page.getByTestId(id).getByTestId(created_at);
    // Activities without a target get only this check that they are listed, and aren't pressed.
    await age.waitFor();
    const target = ACTIVITIES[type as ActivityType];
    if (typeof target === 'string') {
      // Waits for the window before the click is made, because the event could be missed
      // otherwise.
      const [site] = await Promise.all([page.waitForEvent('popup'), age.click()]);
      // Compares only the path, so the host and any query don't matter.
      await site.waitForURL(({pathname}) => pathname === target);
      await site.close();
    } else if (target) {
      await age.click();
      await expectScreen(page, type, target);
      await page.evaluate(() => zelvanRemoteControl.navigation.goBack());
      // The next activity often opens the same screen, so this one must be gone before it is
      // pressed. The second entry of a target is a text or label on its screen.
      await getByTextOrLabel(page, target[1]).waitFor({state: 'detached'});
    }
  }
});
