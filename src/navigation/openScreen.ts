import {CommonActions, StackActions} from '@react-navigation/native';
import {uncoverScreens} from '#/ui/covers';
import {getRootState, type Modal, navigationRef, openModal} from './navigationService';
import type {RouteTarget} from './routes/params';
import type {Origin} from './routes/routeTable';

export type ScreenTarget = RouteTarget & {
  /** The modal, or the tab, that it stands in. Without it, whatever is in front. */
  within?: Modal | 'GameLibraryNavigator';
};

/** Opens a screen for somebody who comes from outside the app. */
export function openScreen({within, screen, params}: ScreenTarget, origin: Origin): void {
  uncoverScreens();
  const all = {...params, origin};
  if (within === 'GameLibraryNavigator') openInTab(within, {screen, params: all});
  else if (within) openModal(within, screen, all as never);
  else navigationRef.current?.dispatch(CommonActions.navigate(screen, all));
}

/** The screens above the tabs close, but for the question of a found match: the page opens under it. */
function openInTab(tab: string, target: object): void {
  const inTab = {screen: tab, params: target};
  const isAsked = navigationRef.current?.getCurrentRoute()?.name === 'MatchCheckin';
  const tabsOwnStack = getRootState()?.routes.find(({name}) => name === 'App')?.state?.key;
  navigationRef.current?.dispatch(
    isAsked && tabsOwnStack
      ? {...StackActions.popTo('TabBar', inTab), target: tabsOwnStack}
      : CommonActions.navigate('App', {screen: 'TabBar', params: inTab}),
  );
}
