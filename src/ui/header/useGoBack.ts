import {
  CommonActions,
  NavigationContainerRefContext,
  type NavigationState,
  StackActions,
  useRoute,
} from '@react-navigation/native';
import {use, useEffect, useEffectEvent} from 'react';

type NavigatorStep = {state: NavigationState; route: NavigationState['routes'][number]};

/**
 * Returns the navigators around a screen, innermost first. Each `route` either is the screen or
 * contains the screen.
 */
export function findNavigatorPath(
  key: string,
  state?: NavigationState,
): NavigatorStep[] | undefined {
  for (const route of state?.routes ?? []) {
    const steps =
      route.key === key ? [] : findNavigatorPath(key, route.state as NavigationState | undefined);
    if (steps && state) return [...steps, {state, route}];
  }
  return undefined;
}

/** Returns the action that removes a route from its navigator. */
function getCloseAction({state, route}: NavigatorStep) {
  const remainingRoutes = state.routes.filter(other => other !== route);
  // If there is no screen to return to, open the tabs instead. `App` contains the tabs, so it is
  // never removed without a replacement.
  if (!remainingRoutes.length || route.name === 'App')
    return StackActions.replace('App', {screen: 'TabBar'});
  if (route === state.routes[state.index]) return CommonActions.goBack();
  // Other screens lie above this route, so remove only this route.
  return CommonActions.reset({
    ...state,
    routes: remainingRoutes,
    index: remainingRoutes.length - 1,
  });
}

/**
 * Returns a function that closes the calling screen, even if other screens have opened above it.
 * Those screens stay open. If there is no screen to return to, for example because a link opened
 * the calling screen, the app's tabs open instead. The function returns false if the screen was
 * already closed.
 */
export function useGoBack() {
  const container = use(NavigationContainerRefContext);
  const {key} = useRoute();
  return () => {
    const steps = findNavigatorPath(key, container?.getRootState());
    // If the screen is alone in its navigator, close the whole navigator.
    const step = steps?.find(({state}) => state.routes.length > 1) ?? steps?.at(-1);
    if (step)
      container?.dispatch({
        ...getCloseAction(step),
        source: step.route.key,
        target: step.state.key,
      });
    return step !== undefined;
  };
}

/** Closes the calling screen as soon as `isDone` is true, even if other screens lie above it. */
export function useGoBackWhen(isDone: boolean): void {
  const goBack = useEffectEvent(useGoBack());
  useEffect(() => {
    // If the navigator mounts together with this screen, the navigation state doesn't contain the
    // screen yet. Try again right after the effects.
    if (isDone && !goBack()) queueMicrotask(() => goBack());
  }, [isDone]);
}
