/*
 * Renders rows for many activities and compares each with one line of text. `createActivity` fills
 * in a full response from a short case, and `renderActivities` normalizes it into the two slices
 * that the row's selectors read. `describeRow` then combines the rendered text with the places
 * that the row and its picture open. The second test renders broken activities among valid ones.
 * All times derive from `NOW`.
 */
import {screen} from '@testing-library/react-native';
import {View} from 'react-native';
import type {ReactTestInstance} from 'react-test-renderer';
import type {RootState} from '#/app/rootReducer';
import logger from '#/core/log/logger';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import {normalizeActivities} from '#/shell/activity/normalizeActivities';
import type {Activity, ActivityData, ActivityResponse} from '#/shell/activity/types';
import {renderInApp} from '../../../../tests/renderInApp';
import {ActivityItem} from './ActivityItem';
import {ACTIVITY_ROWS, makeActivityRow} from './activityRows';

const NOW = 1_700_000_000_000;
/**
 * The age of an activity from `createActivity`: its `created_at` is 3,600,000 ms before `NOW`.
 */
const AGE = '1 hour ago';
jest.useFakeTimers({now: NOW});

/**
 * The ID equals the name, so `Ann` in an expected line can be the name in the text or the ID in a
 * target.
 */
const profile = (name: string, type = 'user'): SocialProfile => ({id: name, type, name});
const [ann, bob] = [profile('Ann'), profile('Bob')];
const [cup, post, mission] = [
  profile('Cup', 'championship'),
  profile('p1', 'post'),
  profile('m1', 'mission'),
];

/**
 * `data` is left out here because it has its own place in `Case`.
 */
type Change = Omit<Partial<ActivityResponse>, 'data'>;
/**
 * `expected` has the form `text > target > icon target`, with `-` for a target that doesn't exist.
 */
type Case = [type: string, expected: string, data?: ActivityData, change?: Change];

/**
 * By default, Ann is both the reference and the only interactor. `change` is spread last, so that
 * a case can override any of these fields.
 */
const createActivity = (id: string, [type, , data, change]: Case): ActivityResponse => ({
  id,
  type,
  data,
  recipient: profile('me'),
  reference: ann,
  interactors: [ann],
  count: 1,
  status: 'read',
  created_at: String(NOW - 3_600_000),
  ...change,
});

function renderActivities(sent: ActivityResponse[]) {
  const {entities, result} = normalizeActivities(sent);
  // Holds only the two slices that the row's selectors read, hence the cast.
  const state = {
    activities_next: {entities: entities.activities},
    socialProfiles_next: {entities: entities.socialProfiles},
  };
  const rows = result.map(id => <ActivityItem key={id} activityId={id} now={NOW} />);
  renderInApp(<View>{rows}</View>, {state: state as unknown as Partial<RootState>});
}

/**
 * Joins all strings below a node without a separator. The text of a points badge therefore runs
 * straight into the message: 12,999 points give `12K`, and the row reads `12KMission completed`.
 */
const getText = (node: ReactTestInstance | string): string =>
  typeof node === 'string' ? node : node.children.map(getText).join('');

/** Returns the row's text, and what a press on the row or on its picture opens. */
function describeRow(activity: ActivityResponse): string {
  const {reference, interactors, data} = activity;
  // The rendered row doesn't reveal its targets, so build the row again and read them from the
  // result. The activity still contains whole profiles here instead of their keys, hence the cast.
  const row = makeActivityRow({
    activity: activity as unknown as Activity,
    data,
    reference,
    interactors,
    firstInteractor: interactors[0] as SocialProfile,
  });
  // A place with a `page` is described by that page, any other by the values of its parameters in
  // their order in the object, such as `p1|me_user`. A missing place stays undefined.
  const [target, iconTarget] = [row.target, row.iconTarget].map(
    place => place && ('page' in place ? place.page : Object.values(place.params ?? {}).join('|')),
  );
  // Each dated row ends with the same age, so remove it here instead of repeating it in each case.
  const text = getText(screen.getByTestId(activity.id)).replace(AGE, '');
  // Only a missing part becomes `-`. An empty text stays empty, so a row without a message reads `
  // > - > -`.
  return [text, target, iconTarget].map(part => part ?? '-').join(' > ');
}

/**
 * Leads to the target `p1|me_user`: the ID of the post, then the ID and type of the profile as one
 * key.
 */
const inPost = {post_id: 'p1', profile_id: 'me', profile_type: 'user'};
const inCup = {championshipName: 'Cup'};

/**
 * A type occurs several times if its text depends on the data. The number of others is `count`
 * minus one, not the number of interactors: two interactors and a count of 5 give `4 others`.
 * `follow` ignores the count. A `user_ban_notify` of version 2 ignores the reason. The last type,
 * `constructor`, is a property that plain objects inherit, so a careless lookup by type would find
 * a function. It has to give an empty row instead.
 */
const CASES: Case[] = [
  ['user_ban_notify', 'User Ann has been banned, thank you for your report. > - > -'],
  [
    'user_ban_notify',
    'User Ann was banned for verbal abuse in one of your previous matches. > - > -',
    {reason: 'verbal abuse'},
  ],
  [
    'user_ban_notify',
    'User Ann has been banned, thank you for your report. > - > -',
    {reason: 'verbal abuse'},
    {version: 2},
  ],
  [
    'user_ban_created',
    'We have detected mic spam in your recent matches. As a result you have been given a cooldown. > - > -',
    {reason_type: 'mic spam', reason: 'other'},
  ],
  ['platform_relationship_imported', 'Ann just joined ZELVAN. View their profile. > Ann > Ann'],
  [
    'sheriff_action',
    'We have detected ban evasion in your recent matches. As a result you have been given a cooldown. > - > -',
    {action: 'BAN', reason: 'ban evasion'},
  ],
  ['sheriff_action', ' > - > -', {action: 'note', reason: 'x'}],
  ['user_friendship_accepted', 'Ann accepted your friend request > Ann > Ann'],
  [
    'user_mission_completed',
    '12KMission completed Claim 12K points now! > m1 > -',
    {reward_type: 'zelvan_points', reward_points_amount: 12_999},
    {reference: mission},
  ],
  [
    'user_mission_completed',
    'You completed Five wins > m1 > -',
    {reward_type: 'zelvan_points', reward_points_amount: 0, mission_name: 'Five wins'},
    {reference: mission},
  ],
  [
    'user_mission_completed',
    'Mission completed Claim your reward > m1 > -',
    {reward_type: 'code'},
    {reference: mission},
  ],
  [
    'championship_subscription_join_requirements_missing_reminder',
    'You need to complete the join steps in order to join Cup > Cup > -',
    {...inCup, nonComplyingUsers: ['Ann']},
    {reference: cup},
  ],
  [
    'championship_screening_completion_required',
    'Ann invited you to play CS2 in Cup. You need to complete screening steps to confirm your participation > Cup > -',
    {...inCup, game: 'CS2'},
    {reference: cup},
  ],
  [
    'championship_user_subscription_removed',
    'Ann has removed you from the tournament Cup > - > Ann',
    {reason: 'regularRemoval', championship_name: 'Cup'},
    {reference: cup},
  ],
  [
    'championship_user_subscription_removed',
    'You have been removed from the tournament Cup > - > Ann',
    {reason: 'no such reason', championship_name: 'Cup'},
    {reference: cup},
  ],
  [
    'championship_user_subscription_removed',
    'You have been removed from the tournament Cup > - > system',
    {reason: 'regularRemoval', championship_name: 'Cup'},
    {reference: cup, interactors: [{id: 'system', type: 'user'}]},
  ],
  [
    'championship_user_subscription_removed_unmet_requirements',
    'You have been removed from the Cup. You did not complete the join steps within the time allocated. > Cup > Ann',
    {...inCup, gameMode: '1v1'},
    {reference: cup},
  ],
  [
    'championship_join_requirements_updated',
    'Updated: You must complete steps before you can join Cup 🎮 > Cup > Ann',
    inCup,
    {reference: cup},
  ],
  ['comment_like_created', 'Ann liked your post > p1|me_user > Ann', inPost, {reference: post}],
  [
    'post_like_created',
    'Ann and 1 other liked your post > p1|me_user > Ann',
    inPost,
    {reference: post, interactors: [ann, bob], count: 2},
  ],
  [
    'comment_created',
    'Ann and 4 others commented on your post > p1|me_user > Ann',
    inPost,
    {interactors: [ann, bob], count: 5},
  ],
  ['repost_created', 'Ann reposted your post > p1|me_user > Ann', inPost, {reference: post}],
  ['mention', 'Ann mentioned you in a comment > p1|me_user > Ann', inPost],
  ['follow', 'Ann started following you > Ann > Ann', undefined, {count: 5}],
  ['referred_user_created', 'Ann used your invite to join ZELVAN. > - > -'],
  [
    'referred_user_processed',
    'Ann registered cs2. You received ZELVAN Points. > - > -',
    {game: 'cs2'},
  ],
  ['referred_user_processed', 'Ann played their first match. You received ZELVAN Points. > - > -'],
  ['post_mention', 'Ann mentioned you in post > p1|me_user > Ann', inPost],
  ['judge_case_reminder', 'Case Review You have cases to review. > - > -'],
  [
    'user_team_invite',
    'Bob has invited you to join Team Tigers > Tigers > Tigers',
    undefined,
    {reference: profile('Tigers', 'team'), interactors: [bob]},
  ],
  [
    'tournament_invitation_request',
    'Ann has invited you to join Tournament Night Open > - > Ann',
    {tournament_name: 'Night Open'},
    {reference: profile('t1', 'tournament')},
  ],
  ['user_points_updated', 'You received 250 ZELVAN points > - > -', {amount: 250}],
  ...[-25, 25, 0].map((rating_delta): Case => {
    // `Math.sign` gives -1, 0 or 1, so adding 1 gives the index of the text: -25 picks the first,
    // 0 the second and 25 the third. Only a gain gets an explicit plus sign.
    const delta = ['-25', '0', '+25'][Math.sign(rating_delta) + 1];
    const text = `Your skill rating has been readjusted with ${delta} as you have played in one or more matches where a player has had action taken against them for cheating`;
    return ['user_elo_reverted', `${text} > Ann > -`, {rating_delta, reason: 'cheating'}];
  }),
  [
    'tournament_player_left',
    'Ann left the Tournament Night Open > - > Ann',
    {tournament_name: 'Night Open'},
    {reference: profile('t1', 'tournament')},
  ],
  [
    'user_division_changed',
    'You have been demoted to Gold in Open league season 3. > Ann > Ann',
    {action: 'demotion', division: 'Gold', season: 3, matchmaking_name: 'Open league'},
  ],
  ['shop_order_created', 'You’ve received a custom ZELVAN drop > /settings/prizes > -', {}],
  [
    'shop_order_created',
    "You've received a knife for participating in the Cup > /settings/prizes > -",
    {type: 'competition_drop', item_name: 'knife', competition_name: 'Cup'},
  ],
  [
    'shop_order_created',
    'You received gloves for reaching Silver Elite division in cs2 league season 2 > /settings/prizes > -',
    {
      type: 'season_end_reward',
      item_name: 'gloves',
      division: 'silverElite',
      season_number: 2,
      game: 'cs2',
    },
  ],
  [
    'shop_order_created',
    'Mission completed You received gloves > /settings/prizes > -',
    {type: 'season_end_reward', created_by: 'campaign-api', item_name: 'gloves', game: 'cs2'},
  ],
  [
    'shop_order_created',
    'Mission completed Link account to claim reward > /settings/prizes > -',
    {
      created_by: 'campaign-collector',
      order_type: 'external_code',
      is_platform_account_linked: false,
    },
  ],
  [
    'shop_order_expiration_reminder',
    'Mission completed 48 hours left to claim your Northwind reward > /settings/prizes > -',
    {organizer_name: 'Northwind'},
  ],
  [
    'reward_not_claimed_reminder',
    'Mission completed 48 hours left to claim your Northwind reward > m1 > -',
    {organizer_name: 'Northwind'},
    {reference: mission},
  ],
  [
    'user_joined_campaign',
    'Mission activated Keep playing to receive rewards > m1 > -',
    {},
    {reference: mission},
  ],
  [
    'drop_status_updated',
    '500Drop received You received a drop > /settings/drops > -',
    {drop_type: 'ZELVAN_POINTS', drop_quantity: 500},
  ],
  [
    'drop_not_claimed_reminder',
    'Drop received Your drop is about to expire. Claim now! > /settings/drops > -',
    {},
  ],
  ['constructor', ' > - > -'],
];

test('shows the text of each type of activity, and opens the right screen', () => {
  // Types repeat among the cases, so the index serves as the unique ID, by which `describeRow`
  // finds the rendered row.
  const sent = CASES.map((row, i) => createActivity(`${i}`, row));
  renderActivities(sent);
  expect(sent.map(describeRow)).toEqual(CASES.map(([, expected]) => expected));
  const types = new Set(CASES.map(([type]) => type));
  // Fails if `ACTIVITY_ROWS` has a type without a case, so a new type of activity needs a case
  // above.
  expect(Object.keys(ACTIVITY_ROWS).filter(type => !types.has(type))).toEqual([]);
});

test('logs and skips invalid activities, and shows all others', () => {
  // Replaces the logger's method, so that the expected errors are counted but not printed.
  const log = jest.spyOn(logger, 'error').mockImplementation();
  // The first activity lacks `rating_delta` and the second has no `data` at all, whereas the case
  // above passes at least `{}`. The third has no interactor. The last one is complete except for
  // its date, and is the only unread one.
  renderActivities([
    createActivity('broken', ['user_elo_reverted', '', {reason: 'cheating'}]),
    createActivity('lacks data', ['user_joined_campaign', '']),
    createActivity('by nobody', ['follow', '', undefined, {interactors: []}]),
    createActivity('whole', ['follow', '']),
    createActivity('undated', ['follow', '', undefined, {created_at: undefined, status: 'unread'}]),
  ]);
  // Only the first two activities make `makeActivityRow` throw. The one without interactors is
  // skipped before that call, so it isn't logged.
  expect(log).toHaveBeenCalledTimes(2);
  expect(['broken', 'lacks data', 'by nobody'].filter(id => screen.queryByTestId(id))).toEqual([]);
  expect(screen.getByTestId('whole')).toHaveTextContent(`Ann started following you${AGE}`);
  // An undated activity still has a row, but without message and age.
  expect(screen.getByTestId('undated')).toHaveTextContent('');
  // The dot belongs to the undated activity, because the others have the status `read`.
  expect(screen.getAllByTestId('unread-dot')).toHaveLength(1);
});
