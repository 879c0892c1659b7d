/*
 * Checks when `useBackgroundRefetch` and `useRefetchOnFocus` refetch, using a screen that can be
 * covered and uncovered. `renderOnScreen` mounts one hook over a small store with just the two
 * counters, and the tests drive it by dispatching resumes and poll ticks. What happens under cover
 * must lead to a single refetch on return, however many events there were.
 */
import {configureStore} from '@reduxjs/toolkit';
import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {appStateActive} from '#/core/device/appState';
import {pollTick, pollTickCount, realtimeResumed, resumeCount} from '#/core/device/resumeCount';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {CoverableScreen, coverScreen, uncoverScreen} from '../../tests/CoverableScreen';
import {useRefetchOnFocus} from './useRefetchOnFocus';

const BACKGROUND_REFETCH = {force: true, isBackground: true};

function renderOnScreen(useRule: typeof useBackgroundRefetch) {
  const refetch = jest.fn();
  function Follower() {
    useRule((...options) => refetch(...options));
    return null;
  }
  // Both counters start above zero, so a hook that took a nonzero count for news would refetch at
  // mount and fail the tests.
  const store = configureStore({
    reducer: {resumeCount, pollTickCount},
    preloadedState: {resumeCount: 3, pollTickCount: 7},
  });
  render(
    <Provider store={store}>
      <CoverableScreen>
        <Follower />
      </CoverableScreen>
    </Provider>,
  );
  return {
    refetch,
    dispatchActions: (...actions: ReturnType<typeof realtimeResumed>[]) => {
      // Each action gets its own `act`, so that the hook renders with every count in between. In a
      // shared one, React could render only the last.
      for (const action of actions) act(() => void store.dispatch(action));
    },
  };
}

test('refetches after a disconnection, or once when the screen regains focus', () => {
  const {refetch, dispatchActions} = renderOnScreen(useBackgroundRefetch);
  coverScreen();
  uncoverScreen();
  expect(refetch).not.toHaveBeenCalled();
  dispatchActions(realtimeResumed());
  expect(refetch.mock.calls).toEqual([[BACKGROUND_REFETCH]]);

  coverScreen();
  dispatchActions(appStateActive(), realtimeResumed());
  expect(refetch).toHaveBeenCalledTimes(1);
  uncoverScreen();
  expect(refetch).toHaveBeenCalledTimes(2);
});

test('polls every 30 seconds without a realtime connection, but only on the focused screen', () => {
  const {refetch, dispatchActions} = renderOnScreen(useBackgroundRefetch);
  const ticks = Array.from({length: 12}, () => pollTick());
  dispatchActions(...ticks);
  // Twelve ticks bring two refetches, one for every six.
  expect(refetch).toHaveBeenCalledTimes(2);
  coverScreen();
  dispatchActions(...ticks);
  expect(refetch).toHaveBeenCalledTimes(2);
  uncoverScreen();
  // The twelve ticks under cover would have been worth two refetches, but the return makes up for
  // them with one: 2 + 1 = 3.
  expect(refetch).toHaveBeenCalledTimes(3);
});

test('refetches whenever the screen regains focus', () => {
  const {refetch} = renderOnScreen(useRefetchOnFocus);
  coverScreen();
  expect(refetch).not.toHaveBeenCalled();
  uncoverScreen();
  // `forceNew` instead of `force` shows that the request is the one for changed data, not the one
  // after a gap.
  expect(refetch.mock.calls).toEqual([[{forceNew: true, isBackground: true}]]);
});
