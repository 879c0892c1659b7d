import {
  CommonActions,
  createNavigationContainerRef,
  DrawerActions,
  type NavigationAction,
  StackActions,
} from '@react-navigation/native';
import type {RootParams, RouteParams} from './routes/params';

type Params = RootParams & RouteParams;

/** The one container of the app; empty until the root navigator mounts it. */
export const navigationRef = createNavigationContainerRef<Params>();

/** Whether the container has said that it is ready. */
export const isReadyRef = {current: false};

function dispatch(action: NavigationAction): void {
  navigationRef.current?.dispatch(action);
}

/** Goes to a route, back to it when it is open already. Does nothing before the app is ready. */
export function navigate<Name extends keyof Params & string>(
  name: Name,
  params?: Params[Name],
): void {
  if (isReadyRef.current) dispatch(CommonActions.navigate(name, params as object));
}

/** Opens a route above all others, also when one of its name is open. */
export function push<Name extends keyof Params & string>(name: Name, params?: Params[Name]): void {
  dispatch(StackActions.push(name, params as object));
}

export function popToTop(): void {
  dispatch(StackActions.popToTop());
}

export function replace<Name extends keyof Params & string>(
  name: Name,
  params?: Params[Name],
): void {
  dispatch(StackActions.replace(name, params as object));
}

/** Opens a screen inside one of the root routes, such as a modal. */
export function navigateToNavigator<Name extends keyof RouteParams>(
  navigator: keyof RootParams,
  screen: Name,
  params?: RouteParams[Name],
): void {
  dispatch(CommonActions.navigate(navigator, {screen, params}));
}

export function toggleDrawer(): void {
  dispatch(DrawerActions.toggleDrawer());
}

export function getRootState() {
  return navigationRef.current?.getRootState();
}

interface LeavableNavigation {
  canGoBack: () => boolean;
  dispatch: (action: NavigationAction) => void;
  getParent: () => {dispatch: (action: NavigationAction) => void} | undefined;
}

/** Leaves a modal; one that a link has opened as the only route gives way to the tabs. */
export function goBackFromModal(navigation: LeavableNavigation): void {
  if (navigation.canGoBack()) navigation.dispatch(StackActions.popToTop());
  else navigation.getParent()?.dispatch(StackActions.replace('App', {screen: 'TabBar'}));
}

interface OwnNavigation {
  dispatch: (action: NavigationAction) => void;
  getState: () => {key: string} | undefined;
}

/**
 * Does this to the route that asks, wherever it lies by now: what was opened above it while it
 * waited for an answer stays.
 */
export function dispatchHere(navigation: OwnNavigation, action: NavigationAction): void {
  navigation.dispatch({...action, target: navigation.getState()?.key});
}

/** For code outside screens: workers, links, notifications. */
const navigationService = {
  navigationRef,
  navigate,
  push,
  toggleDrawer,
  popToTop,
  navigateToNavigator,
  replace,
};
export default navigationService;
