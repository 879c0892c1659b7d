import type {InitialState} from '@react-navigation/native';
import {getRootState} from './navigationService';

/**
 * The saved navigation state of each Redux store. The store serves as the key, because it remains
 * when the phone unmounts the root view.
 */
const statesByStore = new WeakMap<object, InitialState>();

/**
 * Sets `initial: false` in the params of nested navigators. Otherwise, these navigators would open
 * the screen from their params instead of the saved screen.
 */
const resetInitialFlags = (state: InitialState): InitialState => ({
  ...state,
  routes: state.routes.map(route =>
    route.state
      ? {...route, params: {...route.params, initial: false}, state: resetInitialFlags(route.state)}
      : route,
  ),
});

/** Restores the open screens if the phone unmounts the root view and mounts a new one. */
export const savedNavigationState = {
  get: (store: object): InitialState | undefined => statesByStore.get(store),
  save(store: object): void {
    const rootState = getRootState();
    if (rootState) statesByStore.set(store, resetInitialFlags(rootState));
  },
};
