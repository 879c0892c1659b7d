import {useEffect, useState} from 'react';

const IGNORE_PRESSES_MS = 700;

/**
 * Whether a check-in that has opened by itself must still ignore presses. The player may have meant
 * a button on the screen below.
 */
export function useShouldIgnorePresses(hasOpenedItself: boolean): boolean {
  const [shouldIgnore, setShouldIgnore] = useState(hasOpenedItself);
  useEffect(() => {
    const timer = setTimeout(() => setShouldIgnore(false), IGNORE_PRESSES_MS);
    return () => clearTimeout(timer);
  }, []);
  return shouldIgnore;
}
