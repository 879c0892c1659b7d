import {useEffect, useRef} from 'react';

/** Returns the value of the previous render, or undefined in the first one. */
export function usePrevious<T>(value: T, options?: {skipFalsyValue?: boolean}): T | undefined {
  const previousRef = useRef<T | undefined>(undefined);
  useEffect(() => {
    if (value || !options?.skipFalsyValue) previousRef.current = value;
  });
  return previousRef.current;
}
