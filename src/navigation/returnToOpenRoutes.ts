import {
  getFocusedRouteNameFromRoute,
  type NavigationAction,
  type NavigationState,
  type Router,
} from '@react-navigation/native';

/**
 * Changes how a stack opens a route that is already open.
 *
 * - With `navigate`, the stack returns to the route, unless the action sets `pop` to false.
 *   Otherwise, players could open the same screen many times, and would have to close each of them.
 * - With `push` or `pop: false`, the stack closes a covered route with the same ID (`getId`) and
 *   opens a new one. React Navigation would move the route to the front, but native stacks can't
 *   change the order of their screens. After "Back", the screen below would ignore all touches.
 *
 * If a covered screen calls `navigate`, a check-in stays in front. Otherwise, a press just after the
 * check-in has opened by itself would close the check-in.
 */
export const returnToOpenRoutes = <S extends NavigationState, A extends NavigationAction>({
  getStateForAction,
  getStateForRouteFocus,
}: Router<S, A>): Partial<Router<S, A>> => ({
  getStateForAction(state, action, options) {
    const isNavigate = action.type === 'NAVIGATE';
    if (!isNavigate && action.type !== 'PUSH') return getStateForAction(state, action, options);
    const {pop = isNavigate} = action.payload as {pop?: boolean};
    const openRoute = (currentState: S) =>
      getStateForAction(currentState, {...action, payload: {...action.payload, pop}}, options);

    const nextState = openRoute(state);
    const frontKey = nextState?.routes.at(-1)?.key;
    const isMoved = !pop && state.routes.slice(0, -1).some(({key}) => key === frontKey);
    if (!isMoved) return nextState;
    // Without the covered route, the stack opens a new one.
    const otherRoutes = state.routes.filter(({key}) => key !== frontKey);
    return openRoute({...state, routes: otherRoutes, index: otherRoutes.length - 1});
  },
  // The stack calls this function when a screen inside one of its routes has called `navigate`.
  getStateForRouteFocus(state, key) {
    const frontRoute = state.routes[state.index];
    if (frontRoute && getFocusedRouteNameFromRoute(frontRoute) === 'MatchCheckin') return state;
    return getStateForRouteFocus(state, key);
  },
});
