import {useEffect, useRef} from 'react';

/**
 * Returns the value of the previous render, or undefined in the first render. With
 * `skipFalsyValue`, returns the last truthy value of all previous renders.
 */
export function usePrevious<T>(value: T, options?: {skipFalsyValue?: boolean}): T | undefined {
  const previousRef = useRef<T | undefined>(undefined);
  useEffect(() => {
    if (value || !options?.skipFalsyValue) previousRef.current = value;
  });
  return previousRef.current;
}
