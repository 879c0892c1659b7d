import {CommonActions, StackActions} from '@react-navigation/native';
import {uncoverScreens} from '#/ui/covers';
import {getRootState, navigationRef} from './navigationService';
import type {RouteTarget} from './routes/params';
import type {Origin} from './routes/routeTable';

export type ScreenTarget = RouteTarget & {
  /** The navigators that it stands in, from the root down. Without them, whatever is in front. */
  within?: readonly string[];
};

/** Whether a found match waits for its answer, be it under screens that were opened since. */
const isAsked = () =>
  getRootState()?.routes.some(({state}) => state?.routes.some(({name}) => name === 'MatchCheckin'));

/** The stack that holds the tabs, which is the last to be closed. */
const tabsOwnStack = () => getRootState()?.routes.find(({name}) => name === 'App')?.state?.key;

/** Opens a screen for somebody who comes from outside the app. */
export function openScreen({within = [], screen, params}: ScreenTarget, origin: Origin): void {
  uncoverScreens();
  // On the way to another stack those above it close. The question stays: underneath, or above a
  // page of the tabs, which nothing can go under.
  const target = within.length > 1 && isAsked() ? tabsOwnStack() : undefined;
  const path = target ? within.slice(1) : within.length === 1 && isAsked() ? [] : within;
  const {name, params: all} = path.reduceRight<{name: string; params: object}>(
    (inner, navigator) => ({name: navigator, params: {screen: inner.name, params: inner.params}}),
    {name: screen, params: {...params, origin}},
  );
  const action = target ? StackActions.popTo(name, all) : CommonActions.navigate(name, all);
  navigationRef.current?.dispatch({...action, target});
}
