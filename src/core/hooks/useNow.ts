import {useEffect, useState} from 'react';
import {useAppState} from '#/core/device/useAppState';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';

/**
 * Returns the device's time, updated every minute and when the app returns to the foreground.
 * Components that show a relative time need this hook, because they otherwise only rerender when
 * their data changes.
 */
export function useNow(): number {
  const [now, setNow] = useState(clientTimeNow);
  const appState = useAppState();
  // biome-ignore lint/correctness/useExhaustiveDependencies: `appState` restarts a paused timer
  useEffect(() => {
    const updateNow = () => setNow(clientTimeNow());
    const timer = setInterval(updateNow, IN_MILLISECONDS.ONE_MINUTE);
    return () => {
      clearInterval(timer);
      updateNow();
    };
  }, [appState]);
  return now;
}
