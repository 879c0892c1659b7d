import {CommonActions} from '@react-navigation/native';
import {navigationRef} from './navigationService';
import type {RouteTarget} from './routes/params';
import type {Origin} from './routes/routeTable';

export type ScreenTarget = RouteTarget & {
  /** The navigators that it stands in, from the root down. Without them, whatever is in front. */
  within?: readonly string[];
};

/** Opens a screen for somebody who comes from outside the app. */
export function openScreen({within = [], screen, params}: ScreenTarget, origin: Origin): void {
  // On the way to the main stack modals close. The question of a found match stays, underneath.
  const isAsked = navigationRef.current?.getCurrentRoute()?.name === 'MatchCheckin';
  const path = isAsked && within.join() === 'App' ? [] : within;
  const {name, params: all} = path.reduceRight<{name: string; params: object}>(
    (inner, navigator) => ({name: navigator, params: {screen: inner.name, params: inner.params}}),
    {name: screen, params: {...params, origin}},
  );
  navigationRef.current?.dispatch(CommonActions.navigate(name, all));
}
