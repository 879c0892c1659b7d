import {useDebouncedCallback, useDebounce as useDebouncedValue} from 'use-debounce';

interface DebounceOptions {
  trailing?: boolean;
}

/** A function that runs the latest callback once nobody has called it for a while. */
export function useDebounce<A extends unknown[]>(
  callback: ((...args: A) => void) | undefined,
  waitMs: number,
  options?: DebounceOptions,
) {
  return useDebouncedCallback((...args: A) => callback?.(...args), waitMs, options);
}

/** The value as it was when it last rested for the given time. */
export function useDebouncedProp<T>(value: T, waitMs: number): T {
  const [debounced] = useDebouncedValue(value, waitMs);
  return debounced;
}
