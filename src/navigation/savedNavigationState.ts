import type {InitialState} from '@react-navigation/native';
import {getRootState} from './navigationService';

/** By store: a phone may take the root view down and mount another, in the same app. */
const statesByStore = new WeakMap<object, InitialState>();

/** The screens as they are: else a navigator begins with the one that it was once told to open. */
const resetInitialFlags = (state: InitialState): InitialState => ({
  ...state,
  routes: state.routes.map(route =>
    route.state
      ? {...route, params: {...route.params, initial: false}, state: resetInitialFlags(route.state)}
      : route,
  ),
});

/** What the last root showed, for the next one to begin with. */
export const savedNavigationState = {
  get: (store: object): InitialState | undefined => statesByStore.get(store),
  save(store: object): void {
    const rootState = getRootState();
    if (rootState) statesByStore.set(store, resetInitialFlags(rootState));
  },
};
