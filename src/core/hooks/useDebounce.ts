import {useEffect, useState} from 'react';
import {useDebouncedCallback, useDebounce as useDebouncedValue} from 'use-debounce';

/** Users need this time to notice a change before they press a button. */
const CHANGE_MS = 500;
/** Used for rows that move often, because a longer pause would ignore too many intended presses. */
const FREQUENT_CHANGE_MS = 250;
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
 * Whether a value has just changed, such as the name of a button's action or the order of a list.
 * Buttons should then ignore presses for a moment, because the user might have meant what was there
 * before. The first value doesn't count as a change. Set `isFrequent` for rows that move often.
 */
export function useHasJustChanged(value: string | undefined, {isFrequent = false} = {}): boolean {
  const durationMs = isFrequent ? FREQUENT_CHANGE_MS : CHANGE_MS;
  const [current, setCurrent] = useState({value, isRecentChange: false});
  if (value !== undefined && value !== current.value) {
    setCurrent({value, isRecentChange: current.value !== undefined});
  }
  useEffect(() => {
    if (!current.isRecentChange) return;
    const timer = setTimeout(() => setCurrent({...current, isRecentChange: false}), durationMs);
    return () => clearTimeout(timer);
  }, [current, durationMs]);
  return current.isRecentChange;
}

/**
 * Whether a page or sheet has just opened. Its buttons should then ignore presses that were meant
 * for the screen below, such as the second tap of the double tap that has opened it.
 */
export function useHasJustMounted(): boolean {
  const [hasJustMounted, setHasJustMounted] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setHasJustMounted(false), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  return hasJustMounted;
}
