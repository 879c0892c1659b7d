import {useLayoutEffect, useRef, useState} from 'react';

/**
 * For a dialog or a header, which keep the functions that they were given: this one always runs as it
 * was last drawn, so that what it sends is true at the press.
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
