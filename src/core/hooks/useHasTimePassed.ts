import {useEffect, useState} from 'react';
import {useAppState} from '#/core/device/useAppState';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';

/** Whether a moment of the device's clock has come. The view is drawn again when it does. */
export function useHasTimePassed(time?: number): boolean {
  // Never the same twice: the clock may show the same moment again, and the wait goes on.
  const [lastCheck, setLastCheck] = useState(() => ({now: clientTimeNow()}));
  const appState = useAppState();
  const hasPassed = time !== undefined && time <= lastCheck.now;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a timer stands still in the background
  useEffect(() => {
    if (time === undefined) return;
    const remaining = time - clientTimeNow();
    if (hasPassed && remaining <= 0) return;
    // What had passed and no longer has is looked at once more: the clock has been set back. The rest
    // in pieces: a timer of more than 24 days fires at once.
    const delay = hasPassed ? 0 : Math.max(0, Math.min(remaining, IN_MILLISECONDS.ONE_DAY));
    const timer = setTimeout(() => setLastCheck({now: clientTimeNow()}), delay);
    return () => clearTimeout(timer);
  }, [time, lastCheck, hasPassed, appState]);
  return hasPassed;
}
