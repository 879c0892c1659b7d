import type {NavigationAction, NavigationState, Router} from '@react-navigation/native';

/**
 * Changes how a stack handles `navigate`. If the route is already open, the stack returns to it,
 * unless the action sets `pop` to false. Otherwise, players could open the same screen many times,
 * and would have to close each of them.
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
