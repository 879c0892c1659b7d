/*
 * Checks the banner's text and color for combinations of device and chat state, then the times at
 * which it is visible, using fake timers.
 */
import {act, screen} from '@testing-library/react-native';
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import {renderInApp} from '../../../tests/renderInApp';
import type {ChatConnectionState} from './chatConnection';
import {Screen} from './Screen';
import {getBgColor, getMessage} from './warning';

const GREEN = '#5dbb29';
const RED = '#d94949';

test.each<[boolean, ChatConnectionState, number, string, string]>([
  [true, 'CONNECTED', 0, 'Chat connected', GREEN],
  [true, 'RECONNECTED', 5, 'Chat connected', GREEN],
  [true, 'LIMBO', 5, 'Verifying connection to server...', RED],
  [true, 'CONNECTING', 5, 'Chat is reconnecting...', RED],
  [false, 'CONNECTED', 0, 'Trying to reconnect...', RED],
  [false, 'DISCONNECTED', 12, 'No internet connection, reconnecting in', RED],
])('online: %s, chat: %s, %d s left: shows "%s"', (isOnline, chat, seconds, text, color) => {
  expect(getMessage(isOnline, chat, seconds).defaultMessage).toContain(text);
  expect(getBgColor({isOnline, socketConnectionStatus: chat})).toBe(color);
});

// Showing waits 3 s and hiding 1 s. Back online at 1.5, the hide timer fires at 2.5 and cancels
// the one pending for 3. Back online at 2.5, the banner shows at 3 and hides at 3.5.
test.each([
  [1.5, []],
  [2.5, [3]],
  [5, [3, 3.5, 4, 4.5, 5, 5.5]],
])('shows a warning for a disconnection of %s s at the seconds %j', async (loss, expected) => {
  jest.useFakeTimers();
  const {store} = renderInApp(<Screen useConnectionWarning>{null}</Screen>);
  act(() => void store.dispatch(onlineAction()));
  // Lets the timers from the start run out, so that only the disconnection below counts.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  act(() => void store.dispatch(offlineAction()));
  const shown: number[] = [];
  // Steps of 0.5 are exact in binary, so `time === loss` is reliable.
  for (let time = 0; time < 8; time += 0.5) {
    if (time === loss) act(() => void store.dispatch(onlineAction()));
    if (screen.queryByText(/reconnect/)) shown.push(time);
    await act(() => jest.advanceTimersByTimeAsync(500));
  }
  expect(shown).toEqual(expected);
});
