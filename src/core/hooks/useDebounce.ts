import {useEffect, useState} from 'react';
import {useDebouncedCallback, useDebounce as useDebouncedValue} from 'use-debounce';

/**
 * By default, a button ignores presses for this long after its action has changed. Users need this
 * time to notice the change.
 */
const IGNORE_PRESSES_MS = 700;

/** Slow double taps take this long. */
const DOUBLE_TAP_MS = 400;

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

/**
 * Whether a button's action has just changed. The button should then ignore presses for a moment,
 * because the user might have meant the previous action. The first action doesn't count as a
 * change.
 */
export function useHasJustChanged(
  actionName: string | undefined,
  durationMs = IGNORE_PRESSES_MS,
): boolean {
  const [current, setCurrent] = useState({actionName, isRecentChange: false});
  if (actionName !== undefined && actionName !== current.actionName) {
    setCurrent({actionName, isRecentChange: current.actionName !== undefined});
  }
  useEffect(() => {
    if (!current.isRecentChange) return;
    const timer = setTimeout(() => setCurrent({...current, isRecentChange: false}), durationMs);
    return () => clearTimeout(timer);
  }, [current, durationMs]);
  return current.isRecentChange;
}

/**
 * Whether a page or sheet has just opened. Its buttons should then ignore presses, because the press
 * might be the second tap of the double tap that has opened it.
 */
export function useHasJustMounted(): boolean {
  const [hasJustMounted, setHasJustMounted] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setHasJustMounted(false), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  return hasJustMounted;
}
