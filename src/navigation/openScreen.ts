import {CommonActions} from '@react-navigation/native';
import logger from '#/core/log/logger';
import {navigationRef} from './navigationService';
import {isRegistered} from './routes/registry';
import type {Origin, RouteName, TabRootName} from './routes/routeTable';

export interface ScreenTarget {
  /** The navigators that it stands in, from the root down. Without them, whatever is in front. */
  within?: readonly string[];
  screen: RouteName | TabRootName;
  params?: Readonly<Record<string, unknown>>;
}

/** Opens a screen for somebody who comes from outside the app. */
export function openScreen({within = [], screen, params}: ScreenTarget, origin: Origin): void {
  if (!isRegistered(screen)) {
    logger.warn('There is no screen yet for', screen);
    return;
  }
  // On the way to the main stack modals close. The question of a found match stays, underneath.
  const isAsked = navigationRef.current?.getCurrentRoute()?.name === 'MatchCheckin';
  const path = isAsked && within.join() === 'App' ? [] : within;
  const {name, params: all} = path.reduceRight<{name: string; params: object}>(
    (inner, navigator) => ({name: navigator, params: {screen: inner.name, params: inner.params}}),
    {name: screen, params: {...params, origin}},
  );
  navigationRef.current?.dispatch(CommonActions.navigate(name, all));
}
