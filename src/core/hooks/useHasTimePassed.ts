import {useEffect, useState} from 'react';
import {useAppState} from '#/core/device/useAppState';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';

/** Whether the device's clock has reached the given time. The component rerenders at that time. */
export function useHasTimePassed(time?: number): boolean {
  // Each check stores a new object, because only a changed state reruns the effect below and starts
  // the next timer. A plain number could be the same as before if the clock was set back.
  const [lastCheck, setLastCheck] = useState(() => ({now: clientTimeNow()}));
  const appState = useAppState();
  const hasPassed = time !== undefined && time <= lastCheck.now;
  // biome-ignore lint/correctness/useExhaustiveDependencies: `appState` restarts a paused timer
  useEffect(() => {
    if (time === undefined) return;
    const remaining = time - clientTimeNow();
    const isDue = remaining <= 0;
    if (hasPassed && isDue) return;
    // Check again immediately if `hasPassed` is wrong, for example because the clock was set back.
    const shouldCheckNow = hasPassed !== isDue;
    // Wait for one day at most, because a timer of more than 24 days fires immediately.
    const delay = shouldCheckNow ? 0 : Math.min(remaining, IN_MILLISECONDS.ONE_DAY);
    const timer = setTimeout(() => setLastCheck({now: clientTimeNow()}), delay);
    return () => clearTimeout(timer);
  }, [time, lastCheck, hasPassed, appState]);
  return hasPassed;
}
