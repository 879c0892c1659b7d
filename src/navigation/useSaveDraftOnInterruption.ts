import {NavigationContainerRefContext, useNavigation, useRoute} from '@react-navigation/native';
import {use, useEffect, useEffectEvent} from 'react';
import {openFormReaders, type saveDraft, saveOpenForms} from '#/core/memory/drafts';
import {useAppDispatch} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {appState} from '#/platform/appState';
import {findNavigatorPath} from '#/ui/header/useGoBack';

/**
 * Keeps what stands in a form when something other than the player closes it: a link, a notification,
 * or the end of the app. Not when the player goes back, or the form itself gives way to another.
 */
export function useSaveDraftOnInterruption(
  /** What to keep of it now, if anything. */
  getDraft: () => ReturnType<typeof saveDraft> | undefined,
): void {
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const getLatestDraft = useEffectEvent(getDraft);
  const container = use(NavigationContainerRefContext);
  const {key} = useRoute();
  useEffect(() => {
    const session = getSessionNumber();
    let isClosedByPlayer = false;
    // No event tells of it where the params of the navigator around it lead elsewhere.
    const removeListener = navigation.addListener('beforeRemove', ({data: {action}}) => {
      const ownRouteKeys = findNavigatorPath(key, container?.getRootState())?.map(
        ({route}) => route.key,
      );
      isClosedByPlayer =
        action.type === 'GO_BACK' ||
        Boolean(action.source && ownRouteKeys?.includes(action.source));
    });
    const readDraft = () => getLatestDraft();
    openFormReaders.add(readDraft);
    return () => {
      removeListener();
      openFormReaders.delete(readDraft);
      const draft = !isClosedByPlayer && session === getSessionNumber() && getLatestDraft();
      if (draft) dispatch(draft);
      // Closed out of sight, as by a late answer, it doesn't come back at the next start either.
      if (appState.current() !== 'active') dispatch(saveOpenForms());
    };
  }, [navigation, dispatch, container, key]);
}
