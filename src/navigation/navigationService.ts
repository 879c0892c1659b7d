import {
  CommonActions,
  createNavigationContainerRef,
  DrawerActions,
  type NavigationAction,
  StackActions,
} from '@react-navigation/native';
import type {RootParams, RouteParams} from './routes/params';

type Params = RootParams & RouteParams;

/** The app's only navigation container. `current` is null until the root navigator has mounted. */
export const navigationRef = createNavigationContainerRef<Params>();

/** Whether the navigation container has called `onReady`. */
export const isReadyRef = {current: false};

function dispatch(action: NavigationAction): void {
  navigationRef.current?.dispatch(action);
}

/** Opens a route, or returns to it if it is open. Does nothing until the container is ready. */
export function navigate<Name extends keyof Params & string>(
  name: Name,
  params?: Params[Name],
): void {
  if (isReadyRef.current) dispatch(CommonActions.navigate(name, params as object));
}

/** Opens a route above all others, even if a route with the same name is already open. */
export function push<Name extends keyof Params & string>(name: Name, params?: Params[Name]): void {
  dispatch(StackActions.push(name, params as object));
}

/** Returns to the previous screen. Returns false if there is none. */
export function goBack(): boolean {
  const canGoBack = navigationRef.current?.canGoBack() ?? false;
  if (canGoBack) navigationRef.current?.goBack();
  return canGoBack;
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

/** Opens a screen inside a root route, such as a modal. */
export function navigateToNavigator<Name extends keyof RouteParams>(
  navigator: keyof RootParams,
  screen: Name,
  params?: RouteParams[Name],
): void {
  dispatch(CommonActions.navigate(navigator, {screen, params}));
}

export type Modal = 'MatchroomModal' | 'Modal';

/**
 * Opens a screen above all others, so that closing it returns to the previous screen. If a modal
 * with the same ID is in front, reuses that modal (see `getModalId`). If such a modal is covered,
 * closes it and opens a new one.
 */
export function openModal<Name extends keyof RouteParams>(
  modal: Modal,
  screen: Name,
  params?: RouteParams[Name],
): void {
  // If the modal is already in front, its own stack opens the screen. If this stack already contains
  // the match room, `pop` closes the screens above it.
  dispatch(StackActions.push(modal, {screen, params, pop: screen === 'Matchroom'}));
}

interface ModalParams {
  inviteCode?: string;
  matchId?: string;
  userId?: string;
}

/**
 * Returns the ID by which the navigator recognizes a modal that is already open. Usually, a modal
 * with the same screen is reused or replaced. Each invitation needs a separate modal, because the
 * player must answer each of them. Each match room also needs a separate modal, because a player can
 * open another match from a match room.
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
 * Closes the screens that were opened inside a modal. If there are none, closes only the modal
 * itself. If a link has opened the app, the modal can be the only route. In this case, replaces the
 * modal with the tabs.
 */
export function goBackFromModal(navigation: LeavableNavigation): void {
  if (navigation.getState()?.index) navigation.dispatch(StackActions.popToTop());
  else if (navigation.canGoBack()) navigation.dispatch(CommonActions.goBack());
  else navigation.getParent()?.dispatch(StackActions.replace('App', {screen: 'TabBar'}));
}

/**
 * Dispatches an action to the navigator that contains the calling screen. If other screens have
 * been opened above that navigator in the meantime, they stay open.
 */
export function dispatchToOwnNavigator(navigation: OwnNavigation, action: NavigationAction): void {
  const state = navigation.getState();
  if (state) navigation.dispatch({...action, target: state.key});
}

/** Navigation for code outside of React components, such as workers. */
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
