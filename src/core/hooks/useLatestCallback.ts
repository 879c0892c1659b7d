import {useLayoutEffect, useRef, useState} from 'react';

/**
 * Returns a stable function that always runs the latest callback. Dialogs and headers keep the
 * functions that they were created with, and would otherwise use outdated values.
 */
export function useLatestCallback<A extends unknown[], R>(
  callback: (...args: A) => R,
): (...args: A) => R {
  const callbackRef = useRef(callback);
  useLayoutEffect(() => {
    callbackRef.current = callback;
  });
  const [stableCallback] = useState(
    () =>
      (...args: A) =>
        callbackRef.current(...args),
  );
  return stableCallback;
}
