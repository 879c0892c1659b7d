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

test('a view reads again after a gap; a covered one once, when it is in front again', () => {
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

test('while nothing can be pushed, what is in front is read every half minute', () => {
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

test('a list below the page on which it changes is read anew at each return, and after a gap', () => {
  const {refetch, dispatchActions, cover, uncover} = renderInStack(useRefetchOnFocus);
  expect(refetch).not.toHaveBeenCalled();
  dispatchActions(realtimeResumed());
  expect(refetch.mock.calls).toEqual([[BACKGROUND_REFETCH]]);
  cover();
  expect(refetch).toHaveBeenCalledTimes(1);
  uncover();
  expect(refetch.mock.calls.slice(1)).toEqual([[{forceNew: true, isBackground: true}]]);
});
