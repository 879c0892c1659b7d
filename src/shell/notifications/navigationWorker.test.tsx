/*
 * Runs the saga for opening chats against a real stack navigator and compares the channel IDs of
 * the routes after each tap.
 */
import {NavigationContainer} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {act, render} from '@testing-library/react-native';
import {runSaga} from 'redux-saga';
import {navigationRef} from '#/navigation/navigationService';
import {openMessagesScreen} from '#/navigation/slice';
import {onOpenMessages} from './navigationWorker';

const Stack = createNativeStackNavigator();

test('opens a chat only once after a double tap', () => {
  render(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator>
        <Stack.Screen name="User">{() => null}</Stack.Screen>
        <Stack.Screen name="Messages">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  const tap = (channelId: string) =>
    runSaga({}, onOpenMessages, openMessagesScreen({channelId, push: true}));
  const opened = () =>
    navigationRef.getRootState()?.routes.map(({params}) => Object(params).channelId);

  // Both taps share one act, so the second one arrives before the test has let React finish
  // rendering the first.
  act(() => {
    tap('ann');
    tap('ann');
  });
  // The undefined entry is the User screen, which has no params.
  expect(opened()).toEqual([undefined, 'ann']);
  act(() => void tap('bob'));
  act(() => void tap('ann'));
  // Only the focused chat blocks a tap. With 'bob' on top, 'ann' is pushed a second time.
  expect(opened()).toEqual([undefined, 'ann', 'bob', 'ann']);
});
