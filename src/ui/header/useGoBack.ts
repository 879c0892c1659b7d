import {
  CommonActions,
  NavigationContainerRefContext,
  type NavigationState,
  StackActions,
  useRoute,
} from '@react-navigation/native';
import {use, useEffect, useEffectEvent} from 'react';

type NavigatorStep = {state: NavigationState; route: NavigationState['routes'][number]};

/** The navigators around a route, from the innermost out, each with its own route on the way there. */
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

function getCloseAction({state, route}: NavigatorStep) {
  const remainingRoutes = state.routes.filter(other => other !== route);
  if (!remainingRoutes.length || route.name === 'App')
    return StackActions.replace('App', {screen: 'TabBar'});
  if (route === state.routes[state.index]) return CommonActions.goBack();
  return CommonActions.reset({
    ...state,
    routes: remainingRoutes,
    index: remainingRoutes.length - 1,
  });
}

/**
 * Closes the screen that asks, wherever it lies by now: what was opened above it while it waited for an
 * answer stays, and one that has gone closes nothing. Where a link has opened it there is nothing
 * behind it: the app's tabs take its place. Gives whether it was there.
 */
export function useGoBack() {
  const container = use(NavigationContainerRefContext);
  const {key} = useRoute();
  return () => {
    const steps = findNavigatorPath(key, container?.getRootState());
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

/** For a screen that has nothing left to do. */
export function useGoBackWhen(isDone: boolean): void {
  const goBack = useEffectEvent(useGoBack());
  useEffect(() => {
    // A navigator that opens with this screen is there only after it.
    if (isDone && !goBack()) queueMicrotask(() => goBack());
  }, [isDone]);
}
