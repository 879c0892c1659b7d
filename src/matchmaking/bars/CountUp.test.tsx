/*
 * Checks `CountUp` with a fake clock and fake timers, which are moved separately to imitate a late
 * timer.
 */
import {act, screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {CountUp} from './CountUp';

const NOW = Date.parse('2026-03-01T12:00:00Z');

test('follows the clock even if the timer is late, and finishes once at the maximum value', () => {
  jest.useFakeTimers({now: NOW});
  const onFinish = jest.fn();
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  render(
    <CountUp startFrom={NOW - 3_725_000} maxValue={10_000} onFinish={onFinish}>
      {(...parts) => <Text testID="parts">{parts.join(' ')}</Text>}
    </CountUp>,
  );
  const parts = () => screen.getByTestId('parts');
  expect(parts()).toHaveTextContent('0 1 2 5');
  // Moves the clock without running the timer. The next tick reads 5.3 seconds, so the display
  // jumps from 5 to 10.
  jest.setSystemTime(NOW + 4300);
  wait(1000);
  expect(parts()).toHaveTextContent('0 1 2 10');
  wait(1000);
  expect(parts()).toHaveTextContent('0 1 2 11');
  // The count stops after 10 seconds, so the display stays at 5 + 10 = 15.
  wait(60_000);
  expect(parts()).toHaveTextContent('0 1 2 15');
  expect(onFinish).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
