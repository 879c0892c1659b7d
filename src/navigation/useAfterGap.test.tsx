import {act} from '@testing-library/react-native';
import {appStateActive} from '#/core/device/appState';
import {realtimeResumed} from '#/core/device/gaps';
import {renderInApp} from '../../tests/renderInApp';
import {useAfterGap} from './useAfterGap';

let mockIsFocused = true;
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useIsFocused: () => mockIsFocused,
}));

function Follower({revalidate}: {revalidate: () => void}) {
  useAfterGap(revalidate);
  return null;
}

test('a view fetches again after a gap; a covered one once, when it is in front again', () => {
  const fetch = jest.fn();
  const view = () => <Follower revalidate={(...options) => fetch(...options)} />;
  const {store, rerender} = renderInApp(view(), {state: {gapCount: 3}});
  const focus = (isFocused: boolean) => {
    mockIsFocused = isFocused;
    rerender(view());
  };
  focus(false);
  focus(true);
  expect(fetch).not.toHaveBeenCalled();
  act(() => void store.dispatch(realtimeResumed()));
  expect(fetch.mock.calls).toEqual([[{force: true}]]);

  focus(false);
  act(() => void store.dispatch(appStateActive()));
  act(() => void store.dispatch(realtimeResumed()));
  expect(fetch).toHaveBeenCalledTimes(1);
  focus(true);
  expect(fetch).toHaveBeenCalledTimes(2);
});
