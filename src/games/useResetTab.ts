import {CommonActions, useNavigation} from '@react-navigation/native';
import type {RouteParams} from '#/navigation/routes/params';

/**
 * Returns a function that shows a screen as the only one in this tab. Screens that were opened by a
 * link are closed.
 */
export function useResetTab() {
  const {dispatch} = useNavigation();
  return <Name extends 'CurrentGame' | 'GameLibrary'>(name: Name, params?: RouteParams[Name]) =>
    dispatch(CommonActions.reset({routes: [{name, params}]}));
}
