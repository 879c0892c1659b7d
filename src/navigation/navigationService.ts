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

export type Modal = 'MatchroomModal' | 'Modal';

/**
 * Lays a screen over whatever is open: closing it leads back there. One that is open already comes to
 * the front, as `getModalId` tells.
 */
export function openModal<Name extends keyof RouteParams>(
  modal: Modal,
  screen: Name,
  params?: RouteParams[Name],
): void {
  // Inside its modal too it comes to the front. Only a match room closes what was opened in it.
  dispatch(StackActions.push(modal, {screen, params, pop: screen === 'Matchroom'}));
}

interface ModalParams {
  inviteCode?: string;
  matchId?: string;
  userId?: string;
}

/**
 * A question takes the place of the last one, but each invitation waits for its own answer, and a
 * match room for whoever looks at another match from there.
 */
export function getModalId({params}: {params?: object}): string {
  const {screen, params: screenParams} = (params ?? {}) as {screen?: string; params?: ModalParams};
  const {inviteCode, matchId, userId} = screenParams ?? {};
  return [screen, inviteCode, ...(screen === 'Matchroom' ? [matchId, userId] : [])].join();
}

export function toggleDrawer(): void {
  dispatch(DrawerActions.toggleDrawer());
}

export function getRootState() {
  return navigationRef.current?.getRootState();
}

interface OwnNavigation {
  dispatch: (action: NavigationAction) => void;
  getState: () => {key: string; index: number} | undefined;
}

interface LeavableNavigation extends OwnNavigation {
  canGoBack: () => boolean;
  getParent: () => {dispatch: (action: NavigationAction) => void} | undefined;
}

/**
 * Leaves what was opened in a modal, and from its first screen the modal, but no other below it. One
 * that a link has opened as the only route gives way to the tabs.
 */
export function goBackFromModal(navigation: LeavableNavigation): void {
  if (navigation.getState()?.index) navigation.dispatch(StackActions.popToTop());
  else if (navigation.canGoBack()) navigation.dispatch(CommonActions.goBack());
  else navigation.getParent()?.dispatch(StackActions.replace('App', {screen: 'TabBar'}));
}

/**
 * Does this to the route that asks, wherever it lies by now: what was opened above it while it
 * waited for an answer stays.
 */
export function dispatchToOwnNavigator(navigation: OwnNavigation, action: NavigationAction): void {
  const state = navigation.getState();
  if (state) navigation.dispatch({...action, target: state.key});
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
