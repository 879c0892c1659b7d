import {CommonActions, StackActions, useNavigation} from '@react-navigation/native';
import {selectLanguage} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import type {RouteTarget} from '#/navigation/routes/params';
import type {RouteName} from '#/navigation/routes/routeTable';

/** Where a press leads: to a screen, or to a page of the web site. */
export type PressTarget =
  | (RouteTarget<RouteName> & {
      /** Opens another one above one that is open. */
      shouldPush?: boolean;
    })
  | {page: string};

/** Turns a target into what a press does. */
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
