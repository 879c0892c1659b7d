import {
  createNavigationContainerRef,
  NavigationContainer,
  StackActions,
} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {configureStore} from '@reduxjs/toolkit';
import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {appStateActive} from '#/core/device/appState';
import {pollTick, pollTickCount, realtimeResumed, resumeCount} from '#/core/device/resumeCount';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {useRefetchOnFocus} from './useRefetchOnFocus';

const Stack = createNativeStackNavigator();
const UNASKED = {force: true, isBackground: true};

function draw(useRule: typeof useBackgroundRefetch) {
  const read = jest.fn();
  function Follower() {
    useRule((...options) => read(...options));
    return null;
  }
  const store = configureStore({
    reducer: {resumeCount, pollTickCount},
    preloadedState: {resumeCount: 3, pollTickCount: 7},
  });
  const pages = createNavigationContainerRef();
  render(
    <Provider store={store}>
      <NavigationContainer ref={pages}>
        <Stack.Navigator>
          <Stack.Screen name="List" component={Follower} />
          <Stack.Screen name="Above">{() => null}</Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  return {
    read,
    happens: (...actions: ReturnType<typeof realtimeResumed>[]) => {
      for (const action of actions) act(() => void store.dispatch(action));
    },
    cover: () => act(() => pages.dispatch(StackActions.push('Above'))),
    uncover: () => act(() => pages.dispatch(StackActions.pop())),
  };
}

test('a view reads again after a gap; a covered one once, when it is in front again', () => {
  const {read, happens, cover, uncover} = draw(useBackgroundRefetch);
  cover();
  uncover();
  expect(read).not.toHaveBeenCalled();
  happens(realtimeResumed());
  expect(read.mock.calls).toEqual([[UNASKED]]);

  cover();
  happens(appStateActive(), realtimeResumed());
  expect(read).toHaveBeenCalledTimes(1);
  uncover();
  expect(read).toHaveBeenCalledTimes(2);
});

test('while nothing can be pushed, what is in front is read every half minute', () => {
  const {read, happens, cover, uncover} = draw(useBackgroundRefetch);
  const beats = Array.from({length: 12}, () => pollTick());
  happens(...beats);
  expect(read).toHaveBeenCalledTimes(2);
  cover();
  happens(...beats);
  expect(read).toHaveBeenCalledTimes(2);
  uncover();
  expect(read).toHaveBeenCalledTimes(3);
});

test('a list below the page on which it changes is read anew at each return, and after a gap', () => {
  const {read, happens, cover, uncover} = draw(useRefetchOnFocus);
  expect(read).not.toHaveBeenCalled();
  happens(realtimeResumed());
  expect(read.mock.calls).toEqual([[UNASKED]]);
  cover();
  expect(read).toHaveBeenCalledTimes(1);
  uncover();
  expect(read.mock.calls.slice(1)).toEqual([[{forceNew: true, isBackground: true}]]);
});
