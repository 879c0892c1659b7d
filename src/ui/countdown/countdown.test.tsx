/*
 * Runs the countdown components and the `useCountdown` hook against a fake clock. Each test starts
 * at `NOW`, renders a countdown and then moves the time with `wait`, which fires the due intervals
 * and lets React apply their updates. Expected texts thus follow from the distance between the end
 * time and the fake time. The cases cover ended, missing and negative times as well as running
 * countdowns.
 */
import {act, renderHook, screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {CountDown} from './CountDown';
import {EndsStartsIn} from './EndsStartsIn';
import {ExcitingCountdown} from './ExcitingCountdown';
import {useCountdown} from './useCountdown';

const NOW = new Date('2026-03-01T12:00:00Z').getTime();
const HOUR = 3_600_000;
const DAY = 24 * HOUR;

// Fakes `Date` along with the timers, so the time that a render reads and the ticks advance
// together.
beforeEach(() => jest.useFakeTimers({now: NOW}));
afterEach(() => jest.useRealTimers());
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));

/**
 * Joins the days, hours, minutes and seconds into one string, which `getParts` can read back as
 * the only child.
 */
const renderParts = (...parts: number[]) => <Text testID="parts">{parts.join(' ')}</Text>;
const getParts = () => screen.getByTestId('parts').props.children;

test('ticks until less than a second is left and finishes only once', () => {
  const [onTick, onFinish, onUnmount] = [jest.fn(), jest.fn(), jest.fn()];
  const events = {onTick, onFinish, onUnmount};
  render(
    <CountDown endTime={NOW + 2500} {...events}>
      {renderParts}
    </CountDown>,
  );
  expect(getParts()).toBe('0 0 0 2');
  wait(1000);
  expect(onTick.mock.calls).toEqual([[0, 0, 0, 1]]);
  // At 2000 ms, 500 ms are left, which is zero whole seconds. That tick calls `onFinish` instead
  // of `onTick` and clears the interval, so the rest of the wait adds no calls.
  wait(5000);
  expect(onTick).toHaveBeenCalledTimes(1);
  expect(onFinish).toHaveBeenCalledTimes(1);
  expect(getParts()).toBe('0 0 0 0');
  screen.unmount();
  expect(onUnmount).toHaveBeenCalledTimes(1);
});

// Without an end, nothing is rendered, and a `timeLeft` of 0 counts as missing. A negative
// `timeLeft` is raised to 0 and ends at once, while a past `endTime` is kept and gives negative
// hours. In the last row, 26 hours and 61 seconds are 1 day, 2 hours, 1 minute and 1 second.
test.each([
  [{}, undefined, 0],
  [{timeLeft: 0}, undefined, 0],
  [{timeLeft: -5000}, '0 0 0 0', 1],
  [{endTime: NOW - 2 * HOUR}, '0 -2 0 0', 1],
  [{timeLeft: 26 * HOUR + 61_000}, '1 2 1 1', 0],
])('a countdown with %j starts at %j', (props, expected, finishes) => {
  const onFinish = jest.fn();
  render(
    <CountDown {...props} onFinish={onFinish}>
      {renderParts}
    </CountDown>,
  );
  if (expected) expect(getParts()).toBe(expected);
  else expect(screen.toJSON()).toBeNull();
  // `CountDown` reports the end from its interval, not on mount, so even a countdown that is
  // already over needs one tick.
  wait(1000);
  expect(onFinish).toHaveBeenCalledTimes(finishes);
});

test('renders the remaining time with a format', () => {
  render(
    <Text>
      <CountDown timeLeft={HOUR + 62_000} format="hh:mm:ss" />
    </Text>,
  );
  expect(screen.getByText('01:01:02')).toBeTruthy();
});

test('corrects the remaining time after a late tick and stops at zero', () => {
  const onFinish = jest.fn();
  const {result} = renderHook(() => useCountdown({timeLeft: 10_000, onFinish}));
  expect(result.current).toEqual({days: 0, hrs: 0, mins: 0, secs: 10});
  // Moves the clock without firing any timers, like an app that was suspended. The next tick comes
  // at 6000 ms and finds 4 seconds left, whereas subtracting one second per tick would give 9.
  jest.setSystemTime(NOW + 5000);
  wait(1000);
  expect(result.current.secs).toBe(4);
  expect(onFinish).not.toHaveBeenCalled();
  wait(9000);
  expect(result.current.secs).toBe(0);
  expect(onFinish).toHaveBeenCalledTimes(1);
  // Reaching zero must also clear the interval, or it would keep running until the unmount.
  expect(jest.getTimerCount()).toBe(0);
});

test.each([
  [HOUR / 2, '30M 00S', '30M 00S'],
  [HOUR, '01H 00M 00S', '01H 00M'],
  [5 * HOUR, '05H 00M 00S', '05H 00M'],
  [12 * DAY + 3 * HOUR, '12D 03H 00M', '12D 03H'],
  [45 * DAY, '45D', '45D'],
])('shows %d ms as %j', (ahead, text, compact) => {
  render(<ExcitingCountdown endDate={NOW + ahead} />);
  expect(screen.getByText(text)).toBeTruthy();
  // The ISO string is the same instant, so the key stays the same and only `type` changes.
  screen.rerender(
    <ExcitingCountdown endDate={new Date(NOW + ahead).toISOString()} type="compact" />,
  );
  expect(screen.getByText(compact)).toBeTruthy();
});

test('switches from the start countdown to the end countdown and then to the end date', () => {
  const createText = (startDate?: number, endDate?: number) => (
    <Text testID="text">
      <EndsStartsIn startDate={startDate} endDate={endDate} />
    </Text>
  );
  const text = () => screen.getByTestId('text');
  render(createText(NOW + 3000, NOW + 8000));
  expect(text()).toHaveTextContent('Starts in 00M 03S');
  wait(3000);
  expect(text()).toHaveTextContent('Ends in 00M 05S');
  wait(5000);
  expect(text()).toHaveTextContent('Ended Mar 1, 2026');
  // The clock is now 8 seconds past `NOW`, so 59M 52S of the hour are left.
  screen.rerender(createText(NOW + HOUR));
  expect(text()).toHaveTextContent(/^Starts in 59M/);
  screen.rerender(createText());
  expect(text()).toHaveTextContent('Starts in 00M 00S');
});
