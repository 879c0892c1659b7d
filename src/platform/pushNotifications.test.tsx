/*
 * Checks how tapped notifications are deduplicated and parsed, and on which system the badge is
 * cleared. The native module is replaced by mocks, so the first test takes the registered listener
 * from the mock's calls and invokes it like the system would.
 */
import * as Notifications from 'expo-notifications';
import {Platform} from 'react-native';
import {pushNotifications} from './pushNotifications';

jest.mock('expo-notifications', () => ({
  addNotificationResponseReceivedListener: jest.fn(() => ({remove: () => {}})),
  getLastNotificationResponse: jest.fn(),
  clearLastNotificationResponse: jest.fn(),
  setBadgeCountAsync: jest.fn(),
}));

/**
 * `request` is spread last, so a test can replace the empty `content`. The date is part of the ID
 * that detects duplicates.
 */
const tapped = (identifier: string, request: object, date = 1) =>
  ({notification: {date, request: {identifier, content: {}, ...request}}}) as never;

test('reports a tapped notification once, even if the system reports it twice', () => {
  const launch = tapped('1', {trigger: {payload: {aps: {category: 'a'}}}});
  jest.mocked(Notifications.getLastNotificationResponse).mockReturnValue(launch);
  const report = jest.fn();
  pushNotifications.onTapped(report);
  const [handleResponse] = jest.mocked(Notifications.addNotificationResponseReceivedListener).mock
    .calls[0] as [(response: never) => void];
  // `onTapped` has already reported this response as the last one, so this second delivery must be
  // skipped.
  handleResponse(launch);
  handleResponse(tapped('2', {trigger: {remoteMessage: {data: {category: 'b'}}}}));
  // Without a trigger, the payload comes from `content.data`.
  const last = {content: {data: {category: 'c'}, categoryIdentifier: null}, trigger: null};
  handleResponse(tapped('3', last));
  // A later notification with the same collapse ID has the same identifier, but is a new one.
  handleResponse(tapped('3', last, 2));

  expect(report.mock.calls).toEqual([
    [{payload: {aps: {category: 'a'}}}],
    [{payload: {category: 'b'}}],
    [{payload: {category: 'c'}}],
    [{payload: {category: 'c'}}],
  ]);
  // Five responses arrive but only four are reported, because a duplicate is also cleared before
  // it is skipped.
  expect(Notifications.clearLastNotificationResponse).toHaveBeenCalledTimes(5);
});

test('clears the number on the app icon only on iOS', async () => {
  await pushNotifications.clearBadge();
  expect(Notifications.setBadgeCountAsync).toHaveBeenCalledWith(0);
  jest.replaceProperty(Platform, 'OS', 'android');
  await pushNotifications.clearBadge();
  // The count is still 1 from the call on iOS.
  expect(Notifications.setBadgeCountAsync).toHaveBeenCalledTimes(1);
});
