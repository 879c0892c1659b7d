import {AppState} from 'react-native';

/** The app's foreground state, as the system names it: "active", "background", "inactive" ... */
export const appState = {
  current: (): string => AppState.currentState,
  onChange(listener: (state: string) => void): () => void {
    const subscription = AppState.addEventListener('change', listener);
    return () => subscription.remove();
  },
};
