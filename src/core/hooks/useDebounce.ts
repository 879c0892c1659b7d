import {useDebouncedCallback, useDebounce as useDebouncedValue} from 'use-debounce';

interface DebounceOptions {
  trailing?: boolean;
}

/** Returns a debounced function that always runs the latest callback. */
export function useDebounce<A extends unknown[]>(
  callback: ((...args: A) => void) | undefined,
  waitMs: number,
  options?: DebounceOptions,
) {
  return useDebouncedCallback((...args: A) => callback?.(...args), waitMs, options);
}

/** Returns the last value that stayed unchanged for `waitMs`. */
export function useDebouncedProp<T>(value: T, waitMs: number): T {
  const [debounced] = useDebouncedValue(value, waitMs);
  return debounced;
}
