import {CommonActions, useNavigation} from '@react-navigation/native';
import type {RouteParams} from '#/navigation/routes/params';

/**
 * Returns a function that opens a screen and removes all other screens from this tab. A link might
 * have opened several screens, so replacing only the current one wouldn't be enough.
 */
export function useResetTab() {
  const {dispatch} = useNavigation();
  return <Name extends 'CurrentGame' | 'GameLibrary'>(name: Name, params?: RouteParams[Name]) =>
    dispatch(CommonActions.reset({routes: [{name, params}]}));
}
