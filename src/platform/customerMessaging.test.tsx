import Braze from '@braze/react-native-sdk';
import {Linking} from 'react-native';
import {customerMessaging} from './customerMessaging';

jest.mock('@braze/react-native-sdk', () => ({
  __esModule: true,
  default: {
    initialize: jest.fn(),
    subscribeToInAppMessage: jest.fn(),
    setPushNotificationSubscriptionType: jest.fn(),
    registerPushToken: jest.fn(),
  },
}));

const PROJECT = {apiKey: 'key', endpoint: 'campaigns.test'};

test('registers the push token of an iPhone', () => {
  customerMessaging.start(PROJECT);
  customerMessaging.registerForPushes('token');
  expect(Braze.registerPushToken).toHaveBeenCalledWith('token');
});

test('keeps the link of a notification that starts the app until a view can open it', async () => {
  const page = 'https://zelvan.test/en/hub/h1';
  jest.mocked(Braze.initialize).mockImplementation(() => {
    for (const [, open] of jest.mocked(Linking.addEventListener).mock.calls) open({url: page});
  });
  customerMessaging.start(PROJECT);
  const {links}: typeof import('./links') = require('./links');
  expect(await links.getInitialUrl()).toBe(page);
});
