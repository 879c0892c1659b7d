import type {InitialState} from '@react-navigation/native';
import {getRootState} from './navigationService';

/** By store: a phone may take the root view down and mount another, in the same app. */
const kept = new WeakMap<object, InitialState>();

/** The screens as they are: else a navigator begins with the one that it was once told to open. */
const asLeft = (state: InitialState): InitialState => ({
  ...state,
  routes: state.routes.map(route =>
    route.state
      ? {...route, params: {...route.params, initial: false}, state: asLeft(route.state)}
      : route,
  ),
});

/** What the last root showed, for the next one to begin with. */
export const lastScreens = {
  of: (store: object): InitialState | undefined => kept.get(store),
  keep(store: object): void {
    const screens = getRootState();
    if (screens) kept.set(store, asLeft(screens));
  },
};
