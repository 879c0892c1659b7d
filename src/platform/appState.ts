import {AppState} from 'react-native';

/** The app's state as reported by React Native, such as "active", "inactive" or "background". */
export const appState = {
  current: (): string => AppState.currentState,
  onChange(listener: (state: string) => void): () => void {
    const subscription = AppState.addEventListener('change', listener);
    return () => subscription.remove();
  },
};
