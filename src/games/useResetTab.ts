import {CommonActions, useNavigation} from '@react-navigation/native';
import type {RouteParams} from '#/navigation/routes/params';

/** The tab holds one screen at a time, also after a link has put a second one on top. */
export function useResetTab() {
  const {dispatch} = useNavigation();
  return <Name extends 'CurrentGame' | 'GameLibrary'>(name: Name, params?: RouteParams[Name]) =>
    dispatch(CommonActions.reset({routes: [{name, params}]}));
}
