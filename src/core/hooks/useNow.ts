import {useEffect, useState} from 'react';
import {useAppState} from '#/core/device/useAppState';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';

/**
 * The device's time, read again every minute and when the app comes back. A view that tells how long
 * ago something was needs it: by itself it is drawn again only when its records have changed.
 */
export function useNow(): number {
  const [now, setNow] = useState(clientTimeNow);
  const appState = useAppState();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a timer stands still in the background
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
