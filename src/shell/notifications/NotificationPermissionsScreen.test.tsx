/*
 * Runs the permission screen in a real stack navigator with a real store, and mocks only the
 * platform modules for links and push notifications. The tests press buttons and then look at two
 * results: the stored flag that says whether the player was asked, and the name of the current
 * route, which shows whether the screen has closed.
 */
import {createNavigationContainerRef, NavigationContainer} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {configureStore} from '@reduxjs/toolkit';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {links} from '#/platform/links';
import {pushNotifications} from '#/platform/pushNotifications';
import {notificationsPermission} from '#/push/permissionSlice';
import {render} from '#/ui/testing/render';
import {NotificationPermissions} from './NotificationPermissionsScreen';

jest.mock('#/platform/links', () => ({links: {openSettings: jest.fn()}}));
jest.mock('#/platform/pushNotifications', () => ({
  pushNotifications: {isAllowed: jest.fn(), requestPermission: jest.fn(), getToken: jest.fn()},
}));
const isAllowed = jest.mocked(pushNotifications.isAllowed);
const requestPermission = jest.mocked(pushNotifications.requestPermission);

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef();
const getCurrentRouteName = () => navigation.getCurrentRoute()?.name;

/**
 * Puts the menu below the permission screen, so that going back has somewhere to go. The second
 * argument fills the store as if the player had already been asked.
 */
function open(isForcedOpen: boolean, notificationPermissionsAsked = false) {
  const store = configureStore({
    reducer: {notificationsPermission},
    preloadedState: {notificationsPermission: {notificationPermissionsAsked}},
  });
  const view = render(
    <Provider store={store}>
      <NavigationContainer
        ref={navigation}
        initialState={{
          routes: [{name: 'Menu'}, {name: 'NotificationPermissions'}],
        }}
      >
        <Stack.Navigator>
          <Stack.Screen name="Menu">{() => null}</Stack.Screen>
          <Stack.Screen name="NotificationPermissions">
            {() => <NotificationPermissions route={{params: {isForcedOpen}}} />}
          </Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  return {
    press: (name: string) =>
      act(async () => void fireEvent.press(view.getByRole('button', {name}))),
    wasAsked: () => store.getState().notificationsPermission.notificationPermissionsAsked,
  };
}

// Clears the recorded calls, so each test counts the calls to openSettings from zero.
beforeEach(() => jest.clearAllMocks());

// The two cases close in different ways: a forced screen goes back by itself, and the other one
// closes because the stored flag has changed.
test.each([true, false])(
  'closes after the player has answered (forced open: %s)',
  async isForced => {
    const {press, wasAsked} = open(isForced);
    await press('Skip');
    expect(wasAsked()).toBe(true);
    expect(getCurrentRouteName()).toBe('Menu');
  },
);

test('closes immediately if the player has answered before, unless it is forced open', async () => {
  open(true, true);
  expect(getCurrentRouteName()).toBe('NotificationPermissions');
  // Both renders use the same navigation ref, so the first one has to go before the second one
  // starts.
  screen.unmount();
  open(false, true);
  // Nothing is pressed here. The empty async act gives the screen time to close by itself.
  await act(async () => undefined);
  expect(getCurrentRouteName()).toBe('Menu');
});

test('opens the system settings until notifications are allowed', async () => {
  const {press, wasAsked} = open(true);
  // The first press on Continue finds notifications blocked, and the second one finds them
  // allowed, as if the player had changed the setting in between.
  isAllowed.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  await press('Continue');
  expect(links.openSettings).toHaveBeenCalledTimes(1);
  expect(wasAsked()).toBe(true);
  // The answer is already stored, but a forced screen stays open for another try.
  expect(getCurrentRouteName()).toBe('NotificationPermissions');

  // The player has made a choice, even if the phone gets no push token.
  requestPermission.mockResolvedValue(false);
  await press('Continue');
  // Still one call, so the second press didn't lead to the settings again.
  expect(links.openSettings).toHaveBeenCalledTimes(1);
  expect(getCurrentRouteName()).toBe('Menu');
});
