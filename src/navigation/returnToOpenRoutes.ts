import {
  getFocusedRouteNameFromRoute,
  type NavigationAction,
  type NavigationState,
  type Router,
} from '@react-navigation/native';

/**
 * Changes how a stack handles `navigate`. If the route is already open, the stack returns to it,
 * unless the action sets `pop` to false. Otherwise, players could open the same screen many times,
 * and would have to close each of them.
 *
 * If a covered screen calls `navigate`, a check-in stays in front. Otherwise, a press just after the
 * check-in has opened by itself would close the check-in.
 */
export const returnToOpenRoutes = <S extends NavigationState, A extends NavigationAction>({
  getStateForAction,
  getStateForRouteFocus,
}: Router<S, A>): Partial<Router<S, A>> => ({
  getStateForAction(state, action, options) {
    if (action.type !== 'NAVIGATE') return getStateForAction(state, action, options);
    const {pop = true} = action.payload as {pop?: boolean};
    return getStateForAction(state, {...action, payload: {...action.payload, pop}}, options);
  },
  // The stack calls this function when a screen inside one of its routes has called `navigate`.
  getStateForRouteFocus(state, key) {
    const frontRoute = state.routes[state.index];
    if (frontRoute && getFocusedRouteNameFromRoute(frontRoute) === 'MatchCheckin') return state;
    return getStateForRouteFocus(state, key);
  },
});
