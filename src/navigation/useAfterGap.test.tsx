/*
 * Checks when `useAfterGap` and `useOnReturn` call the function handed to them. `draw` mounts
 * either hook in a component that renders nothing, and returns the fetch mock, the store for
 * dispatching gaps, and a switch for the mocked focus. The expected arguments tell a read after a
 * gap from a read on return.
 */
import {act} from '@testing-library/react-native';
import {appStateActive} from '#/core/device/appState';
import {realtimeResumed} from '#/core/device/gaps';
import {renderInApp} from '../../tests/renderInApp';
import {useAfterGap} from './useAfterGap';
import {useOnReturn} from './useOnReturn';

let mockIsFocused = true;
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  // Reads the variable at each call, not when the mock is set up, so a new value counts from the
  // next render.
  useIsFocused: () => mockIsFocused,
}));

beforeEach(() => {
  mockIsFocused = true;
});

type Follow = typeof useOnReturn;

function Follower({follow, fetch}: {follow: Follow; fetch: jest.Mock}) {
  follow((...options) => fetch(...options));
  return null;
}

function draw(follow: Follow) {
  const fetch = jest.fn();
  const view = () => <Follower follow={follow} fetch={fetch} />;
  const {store, rerender} = renderInApp(view(), {state: {gapCount: 3}});
  const focus = (isFocused: boolean) => {
    mockIsFocused = isFocused;
    // The mocked hook notifies nobody, so only this render with a fresh element makes the follower
    // see the new focus.
    rerender(view());
  };
  return {fetch, store, focus};
}

test('a view fetches again after a gap; a covered one once, when it is in front again', () => {
  const {fetch, store, focus} = draw(useAfterGap);
  focus(false);
  focus(true);
  expect(fetch).not.toHaveBeenCalled();
  act(() => void store.dispatch(realtimeResumed()));
  expect(fetch.mock.calls).toEqual([[{force: true}]]);

  focus(false);
  act(() => void store.dispatch(appStateActive()));
  act(() => void store.dispatch(realtimeResumed()));
  expect(fetch).toHaveBeenCalledTimes(1);
  // Two events while covered add up to one fetch on return: 1 + 1 = 2.
  focus(true);
  expect(fetch).toHaveBeenCalledTimes(2);
});

test('a list below the page on which it changes fetches anew at each return, and after a gap', () => {
  const {fetch, store, focus} = draw(useOnReturn);
  expect(fetch).not.toHaveBeenCalled();
  act(() => void store.dispatch(realtimeResumed()));
  expect(fetch.mock.calls).toEqual([[{force: true}]]);
  focus(false);
  act(() => void store.dispatch(realtimeResumed()));
  focus(true);
  // The gap under cover and the return share one read, the `anew` one; no second `force` call may
  // follow.
  expect(fetch.mock.calls.slice(1)).toEqual([[{anew: true}]]);
});
