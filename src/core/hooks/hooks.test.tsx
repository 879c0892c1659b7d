/*
 * Tests the timing and memory of the hooks with Jest's fake clock, so that no test really waits.
 * Each test renders a hook, changes its input with `rerender`, moves the clock with `pass` and
 * reads `result.current`. The checks often come 1 ms before and exactly at a limit, so the order
 * of these steps matters.
 */
import {act, renderHook} from '@testing-library/react-native';
import {useDebounce, useDebouncedProp} from './useDebounce';
import {useHasJustChanged} from './useHasJustChanged';
import {useHasTimePassed} from './useHasTimePassed';
import {useLatestCallback} from './useLatestCallback';
import {usePrevious} from './usePrevious';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * `act` applies the state updates of the timers that fire, so `result.current` is up to date
 * afterwards.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

test('useDebouncedProp returns a value once it has stopped changing', () => {
  const {result, rerender} = renderHook(value => useDebouncedProp(value, 300), {
    initialProps: 'a',
  });
  for (const value of ['b', 'c', 'd']) {
    pass(100);
    rerender(value);
  }
  pass(200);
  // The same value doesn't restart the wait. "d" came 200 ms ago, so 99 ms and 1 ms more complete
  // the 300 ms.
  rerender('d');
  pass(99);
  expect(result.current).toBe('a');
  pass(1);
  expect(result.current).toBe('d');
});

test('useDebounce runs the latest callback with the last arguments, unless canceled', () => {
  const callbacks = [jest.fn(), jest.fn()];
  const {result, rerender} = renderHook(
    (callback?: (text: string) => void) => useDebounce(callback, 400),
    {
      initialProps: callbacks[0],
    },
  );
  result.current('x');
  pass(399);
  // Replaces "x" 1 ms before it would run and starts a new wait of 400 ms.
  result.current('y');
  rerender(callbacks[1]);
  pass(399);
  expect(callbacks[1]).not.toHaveBeenCalled();
  pass(1);
  expect(callbacks[1]?.mock.calls).toEqual([['y']]);
  result.current('z');
  result.current.cancel();
  pass(1000);
  expect(callbacks[1]).toHaveBeenCalledTimes(1);
  expect(callbacks[0]).not.toHaveBeenCalled();
});

test.each([
  [700, {}],
  [250, {isFrequent: true}],
])(
  'useHasJustChanged is true for %i ms after each change, but not for the first action',
  (durationMs, options) => {
    const {result, rerender} = renderHook(
      (action: string | undefined) => useHasJustChanged(action, options),
      {initialProps: undefined as string | undefined},
    );
    const become = (effect?: string) => {
      rerender(effect);
      return result.current;
    };
    // The first "drop" only sets the starting value. The final undefined isn't a change either,
    // but the result stays true, because no time has passed since the last one.
    expect(['drop', 'drop', 'pick', 'drop', undefined].map(become)).toEqual([
      ...[false, false],
      ...[true, true, true],
    ]);
    pass(durationMs - 1);
    // This change starts the full time again. The repeated "pick" below doesn't.
    expect(become('pick')).toBe(true);
    pass(durationMs - 1);
    expect(become('pick')).toBe(true);
    pass(1);
    expect(become('pick')).toBe(false);
  },
);

test('usePrevious returns the value of the previous render', () => {
  const seen = (options?: {skipFalsyValue: boolean}) => {
    const {result, rerender} = renderHook((value: number) => usePrevious(value, options), {
      initialProps: 1,
    });
    const values = [result.current];
    for (const value of [0, 2, 3]) {
      rerender(value);
      values.push(result.current);
    }
    return values;
  };
  expect(seen()).toEqual([undefined, 1, 0, 2]);
  // The 0 isn't stored, so the render with 2 still returns 1.
  expect(seen({skipFalsyValue: true})).toEqual([undefined, 1, 1, 2]);
});

test('useLatestCallback runs the callback of the last render', () => {
  const {result, rerender} = renderHook(text => useLatestCallback((end: string) => text + end), {
    initialProps: 'then',
  });
  const kept = result.current;
  rerender('now');
  expect(kept('!')).toBe('now!');
});

test('useHasTimePassed becomes false when the clock is set back', () => {
  const HOUR_MS = 3_600_000;
  jest.setSystemTime(10 * HOUR_MS);
  const {result, rerender} = renderHook(useHasTimePassed, {initialProps: 9 * HOUR_MS});
  expect(result.current).toBe(true);
  // The clock was set back, so the given time is in the future again.
  jest.setSystemTime(5 * HOUR_MS);
  // The last check still says 10 hours, so this render wrongly returns true. The effect notices
  // this and checks again without delay, then waits for the remaining time.
  rerender(7 * HOUR_MS);
  pass(HOUR_MS);
  expect(result.current).toBe(false);
  pass(HOUR_MS);
  expect(result.current).toBe(true);
});

test('useHasTimePassed keeps waiting when the clock shows the same time twice', () => {
  const HOUR_MS = 3_600_000;
  jest.setSystemTime(10 * HOUR_MS);
  const {result} = renderHook(useHasTimePassed, {initialProps: 11 * HOUR_MS});
  jest.setSystemTime(9 * HOUR_MS);
  // The timer fires when the clock shows 10 hours again, as in the first render. The hook must
  // still start another timer for the last hour.
  pass(HOUR_MS);
  expect(result.current).toBe(false);
  pass(HOUR_MS);
  expect(result.current).toBe(true);
});
