import {CommonActions, useNavigation} from '@react-navigation/native';
import type {RouteParams} from '#/navigation/routes/params';

/**
 * Returns a function that replaces all screens of this tab with a single one, because a link may
 * have opened several.
 */
export function useResetTab() {
  const {dispatch} = useNavigation();
  return <Name extends 'CurrentGame' | 'GameLibrary'>(name: Name, params?: RouteParams[Name]) =>
    dispatch(CommonActions.reset({routes: [{name, params}]}));
}
