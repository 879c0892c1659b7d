import type {NavigationAction, NavigationState, Router} from '@react-navigation/native';

/**
 * Of a stack: `navigate` goes back to a route that is open already, unless whoever calls it says
 * otherwise. So nobody has to climb back through one screen ten times.
 */
export const returnToOpenRoutes = <S extends NavigationState, A extends NavigationAction>({
  getStateForAction,
}: Router<S, A>): Partial<Router<S, A>> => ({
  getStateForAction(state, action, options) {
    if (action.type !== 'NAVIGATE') return getStateForAction(state, action, options);
    const {pop = true} = action.payload as {pop?: boolean};
    return getStateForAction(state, {...action, payload: {...action.payload, pop}}, options);
  },
});
