import {CommonActions} from '@react-navigation/native';
import logger from '#/core/log/logger';
import {isRegistered} from '#/shell/routes/registry';
import type {Origin, RouteName, TabRootName} from '#/shell/routes/routeTable';
import {navigationRef} from './navigationService';

export interface ScreenTarget {
  /** The navigators that it stands in, from the root down; the main stack unless said otherwise. */
  within?: readonly string[];
  screen: RouteName | TabRootName;
  params?: Readonly<Record<string, unknown>>;
}

/** Opens a screen for somebody who comes from outside the app, above what is open in its place. */
export function openScreen({within = ['App'], screen, params}: ScreenTarget, origin: Origin): void {
  if (!isRegistered(screen)) {
    logger.warn('There is no screen yet for', screen);
    return;
  }
  // Navigators are returned to, not opened a second time above themselves.
  const [root, ...navigators] = within;
  const nested = navigators.reduceRight<object>(
    (inner, navigator) => ({screen: navigator, params: inner, pop: true}),
    {screen, params: {...params, origin}},
  );
  navigationRef.current?.dispatch(CommonActions.navigate(root as string, nested, {pop: true}));
}
