import {CommonActions} from '@react-navigation/native';
import {dismissOverlays} from '#/ui/overlays';
import {type Modal, navigationRef, openModal} from './navigationService';
import {openCheckin} from './openMatch';
import type {RouteParams, RouteTarget} from './routes/params';
import type {Origin} from './routes/routeTable';

export type ScreenTarget = RouteTarget & {
  /** The modal, or the tab, that it stands in. Without it, whatever is in front. */
  within?: Modal | 'GameLibraryNavigator';
};

/** Opens a screen for somebody who comes from outside the app. */
export function openScreenFromOutside(
  {within, screen, params}: ScreenTarget,
  origin: Origin,
): void {
  dismissOverlays();
  const all = {...params, origin};
  if (within === 'GameLibraryNavigator') openInTab(within, {screen, params: all});
  else if (within) openModal(within, screen, all as never);
  else navigationRef.current?.dispatch(CommonActions.navigate(screen, all));
}

/** The screens above the tabs close. Only the question of a found match is asked again. */
function openInTab(tab: string, target: object): void {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  const inTab = {screen: tab, params: target};
  navigationRef.current?.dispatch(CommonActions.navigate('App', {screen: 'TabBar', params: inTab}));
  if (name === 'MatchCheckin') openCheckin(params as RouteParams['MatchCheckin']);
}
