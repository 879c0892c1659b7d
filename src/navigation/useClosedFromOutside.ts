import {NavigationContainerRefContext, useNavigation, useRoute} from '@react-navigation/native';
import {use, useEffect, useEffectEvent} from 'react';
import {type keepDraft, noteOpenForms, openForms} from '#/core/memory/drafts';
import {useAppDispatch} from '#/core/store/hooks';
import {currentSession} from '#/core/store/session';
import {appState} from '#/platform/appState';
import {stepsTo} from '#/ui/header/useGoBack';

/**
 * Keeps what stands in a form when something other than the player closes it: a link, a notification,
 * or the end of the app. Not when the player goes back, or the form itself gives way to another.
 */
export function useClosedFromOutside(
  /** What to keep of it now, if anything. */
  read: () => ReturnType<typeof keepDraft> | undefined,
): void {
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const readLatest = useEffectEvent(read);
  const container = use(NavigationContainerRefContext);
  const {key} = useRoute();
  useEffect(() => {
    const session = currentSession();
    let isOwnWish = false;
    // No event tells of it where the params of the navigator around it lead elsewhere.
    const forget = navigation.addListener('beforeRemove', ({data: {action}}) => {
      const own = stepsTo(key, container?.getRootState())?.map(({route}) => route.key);
      isOwnWish =
        action.type === 'GO_BACK' || Boolean(action.source && own?.includes(action.source));
    });
    const readNow = () => readLatest();
    openForms.add(readNow);
    return () => {
      forget();
      openForms.delete(readNow);
      const draft = !isOwnWish && session === currentSession() && readLatest();
      if (draft) dispatch(draft);
      // Closed out of sight, as by a late answer, it doesn't come back at the next start either.
      if (appState.current() !== 'active') dispatch(noteOpenForms());
    };
  }, [navigation, dispatch, container, key]);
}
