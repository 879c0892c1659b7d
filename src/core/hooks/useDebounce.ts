import {useEffect, useState} from 'react';
import {useDebouncedCallback, useDebounce as useDebouncedValue} from 'use-debounce';

/** A finger that is on its way has landed by then, and its owner has seen what is new. */
const IGNORE_PRESSES_MS = 700;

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

/**
 * Whether a button takes no press for a moment, since it has just come to do something else. `actionName` names
 * what it does; what it does at first, or once that is known, is no change.
 */
export function useHasJustChanged(actionName: string | undefined): boolean {
  const [current, setCurrent] = useState({actionName, isRecentChange: false});
  if (actionName !== undefined && actionName !== current.actionName) {
    setCurrent({actionName, isRecentChange: current.actionName !== undefined});
  }
  useEffect(() => {
    if (!current.isRecentChange) return;
    const timer = setTimeout(
      () => setCurrent({...current, isRecentChange: false}),
      IGNORE_PRESSES_MS,
    );
    return () => clearTimeout(timer);
  }, [current]);
  return current.isRecentChange;
}
