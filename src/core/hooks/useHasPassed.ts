import {useEffect, useState} from 'react';
import {useAppState} from '#/core/device/useAppState';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';

/** Whether a moment of the device's clock has come. The view is drawn again when it does. */
export function useHasPassed(time?: number): boolean {
  const [now, setNow] = useState(clientTimeNow);
  const appState = useAppState();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a timer stands still in the background
  useEffect(() => {
    if (time === undefined || time <= now) return;
    // In pieces: a timer of more than 24 days fires at once.
    const wait = Math.min(time - clientTimeNow(), IN_MILLISECONDS.ONE_DAY);
    const timer = setTimeout(() => setNow(Math.max(clientTimeNow(), now + 1)), Math.max(wait, 0));
    return () => clearTimeout(timer);
  }, [time, now, appState]);
  return time !== undefined && time <= now;
}
