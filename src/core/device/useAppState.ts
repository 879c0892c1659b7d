import {useSyncExternalStore} from 'react';
import {appState} from '#/platform/appState';

/** Returns the app's current state, such as "active", "inactive" or "background". */
export function useAppState(): string {
  return useSyncExternalStore(appState.onChange, appState.current);
}
