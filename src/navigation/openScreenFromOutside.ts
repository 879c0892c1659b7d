import {CommonActions} from '@react-navigation/native';
import {dismissOverlays} from '#/ui/overlays';
import {type Modal, navigationRef, openModal} from './navigationService';
import {openCheckin} from './openMatch';
import type {RouteParams, RouteTarget} from './routes/params';
import type {Origin} from './routes/routeTable';

export type ScreenTarget = RouteTarget & {
  /**
   * The modal or tab that contains the screen. If undefined, the current navigator opens the
   * screen.
   */
  parentNavigator?: Modal | 'GameLibraryNavigator';
};

/** Opens a screen for a link or a push notification. */
export function openScreenFromOutside(
  {parentNavigator, screen, params}: ScreenTarget,
  origin: Origin,
): void {
  dismissOverlays();
  const paramsWithOrigin = {...params, origin};
  if (parentNavigator === 'GameLibraryNavigator')
    openInTab(parentNavigator, {screen, params: paramsWithOrigin});
  else if (parentNavigator) openModal(parentNavigator, screen, paramsWithOrigin as never);
  else navigationRef.current?.dispatch(CommonActions.navigate(screen, paramsWithOrigin));
}

/**
 * Opens a screen in a tab, which closes all screens above the tabs. If the player was being asked
 * to accept a found match, opens the `MatchCheckin` screen again.
 */
function openInTab(tab: string, target: object): void {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  const tabParams = {screen: tab, params: target};
  navigationRef.current?.dispatch(
    CommonActions.navigate('App', {screen: 'TabBar', params: tabParams}),
  );
  if (name === 'MatchCheckin') openCheckin(params as RouteParams['MatchCheckin']);
}
