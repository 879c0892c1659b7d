import {useEffect, useRef} from 'react';

/** The value of the redraw before; nothing at the first. */
export function usePrevious<T>(value: T, options?: {skipFalsyValue?: boolean}): T | undefined {
  const previousRef = useRef<T | undefined>(undefined);
  useEffect(() => {
    if (value || !options?.skipFalsyValue) previousRef.current = value;
  });
  return previousRef.current;
}
