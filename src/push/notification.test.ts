/*
 * Checks how a pushed notification is converted to the app's own format, and which screen a
 * category then opens. The table covers the different places where the category and the data can
 * be found, and input that has to be ignored. The second test goes through the target map itself,
 * so a new category is checked without being named here, but the expected number must be raised
 * with it.
 */
import {
  isNotificationCategory,
  NOTIFICATION_TARGETS,
} from '#/shell/notifications/notificationTargets';
import {transformToInternal} from './notification';

const SITE = 'https://zelvan.test';
// The imports above are evaluated before this line, so it only affects code that reads the global
// later, while a link is parsed.
Object.assign(globalThis, {_ZELVAN_DOMAIN_: SITE});

test.each([
  [
    'from Android',
    {payload: {category: 'match_checkin', matchId: 'm1', title: 'Accept'}},
    {category: 'match_checkin', data: {match_id: 'm1'}},
  ],
  [
    'from iOS',
    {
      payload: {aps: {alert: 'Hi'}, data: {championship_id: 7, nickname: 'Oona'}},
      category: 'championship_checkin_notification',
    },
    {category: 'championship_checkin_notification', data: {championshipId: '7', nickname: 'Oona'}},
  ],
  [
    'with the category in `aps`',
    {payload: {aps: {category: 'user_team_invite'}, team_id: 't1'}},
    {category: 'user_team_invite', data: {team_id: 't1'}},
  ],
  [
    'with a link to the website',
    {payload: {ab_uri: `${SITE}/en/hub/h1`, team_id: 't1'}},
    {category: 'no_category', data: {}, link: `${SITE}/en/hub/h1`},
  ],
  [
    'with fields of the wrong types',
    {payload: {category: {}, aps: null, data: 'x', user_id: {id: 1}, match_id: ''}},
    {category: 'no_category', data: {}},
  ],
  ['without a payload', {payload: null as never}, {category: 'no_category', data: {}}],
])('converts a notification %s', (_, pushed, internal) => {
  expect(transformToInternal(pushed)).toEqual(internal);
});

test('opens a screen for every category, unless the required ID is missing', () => {
  const data = {match_id: 'm1', user_id: 'u1', team_id: 't1', championshipId: 'c1'};
  expect(Object.keys(NOTIFICATION_TARGETS)).toHaveLength(22);
  for (const toTarget of Object.values(NOTIFICATION_TARGETS)) {
    // Without a target the value is undefined, which fails the match too.
    expect(Object.values(toTarget(data)?.params ?? {})[0]).toMatch(/^[mutc]1$/);
    expect(toTarget({championshipName: 'Cup'})).toBeUndefined();
  }
  expect(NOTIFICATION_TARGETS.user_friendship_request({nickname: 'Oona'})?.params).toEqual({
    nickname: 'Oona',
  });
  // Every object inherits `toString`, so a check with the `in` operator would accept it.
  expect(isNotificationCategory('toString')).toBe(false);
});
