import {CommonActions, StackActions, useNavigation} from '@react-navigation/native';
import {selectLanguage} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import type {RouteTarget} from '#/navigation/routes/params';
import type {RouteName} from '#/navigation/routes/routeTable';

/** The screen of the app or the page of the website that opens after a press. */
export type PressTarget =
  | (RouteTarget<RouteName> & {
      /** Opens a new screen even if the same route is already open. */
      shouldPush?: boolean;
    })
  | {page: string};

/** Returns a function that creates the `onPress` handler for a target. */
export function usePressHandler() {
  const navigation = useNavigation();
  const language = useAppSelector(selectLanguage);
  return (target?: PressTarget) => {
    if (!target) return undefined;
    if ('page' in target) {
      return () => void deeplinkOrOpenUrl(makeZelvanLink(target.page, language));
    }
    const {screen, params, shouldPush} = target;
    const createAction = shouldPush ? StackActions.push : CommonActions.navigate;
    return () => navigation.dispatch(createAction(screen, params));
  };
}
