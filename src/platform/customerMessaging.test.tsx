import Braze from '@braze/react-native-sdk';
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

test('campaigns can reach an iPhone', () => {
  customerMessaging.start({apiKey: 'key', endpoint: 'campaigns.test'});
  customerMessaging.registerForPushes('token');
  expect(Braze.registerPushToken).toHaveBeenCalledWith('token');
});
