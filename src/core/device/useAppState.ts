import {useSyncExternalStore} from 'react';
import {appState} from '#/platform/appState';

/** The app's foreground state: "active", "background", "inactive" or whatever the system names. */
export function useAppState(): string {
  return useSyncExternalStore(appState.onChange, appState.current);
}
