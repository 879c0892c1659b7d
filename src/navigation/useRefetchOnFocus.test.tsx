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
const BACKGROUND_REFETCH = {force: true, isBackground: true};

function renderInStack(useRule: typeof useBackgroundRefetch) {
  const refetch = jest.fn();
  function Follower() {
    useRule((...options) => refetch(...options));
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
    refetch,
    dispatchActions: (...actions: ReturnType<typeof realtimeResumed>[]) => {
      for (const action of actions) act(() => void store.dispatch(action));
    },
    cover: () => act(() => pages.dispatch(StackActions.push('Above'))),
    uncover: () => act(() => pages.dispatch(StackActions.pop())),
  };
}

test('refetches after a disconnection, or once when the screen regains focus', () => {
  const {refetch, dispatchActions, cover, uncover} = renderInStack(useBackgroundRefetch);
  cover();
  uncover();
  expect(refetch).not.toHaveBeenCalled();
  dispatchActions(realtimeResumed());
  expect(refetch.mock.calls).toEqual([[BACKGROUND_REFETCH]]);

  cover();
  dispatchActions(appStateActive(), realtimeResumed());
  expect(refetch).toHaveBeenCalledTimes(1);
  uncover();
  expect(refetch).toHaveBeenCalledTimes(2);
});

test('polls every 30 seconds without a realtime connection, but only on the focused screen', () => {
  const {refetch, dispatchActions, cover, uncover} = renderInStack(useBackgroundRefetch);
  const ticks = Array.from({length: 12}, () => pollTick());
  dispatchActions(...ticks);
  expect(refetch).toHaveBeenCalledTimes(2);
  cover();
  dispatchActions(...ticks);
  expect(refetch).toHaveBeenCalledTimes(2);
  uncover();
  expect(refetch).toHaveBeenCalledTimes(3);
});

test('refetches whenever the screen regains focus', () => {
  const {refetch, cover, uncover} = renderInStack(useRefetchOnFocus);
  cover();
  expect(refetch).not.toHaveBeenCalled();
  uncover();
  expect(refetch.mock.calls).toEqual([[{forceNew: true, isBackground: true}]]);
});
