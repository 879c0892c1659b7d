import {NavigationContainerRefContext, useNavigation, useRoute} from '@react-navigation/native';
import {use, useEffect, useEffectEvent} from 'react';
import {openFormReaders, type saveDraft, saveOpenForms} from '#/core/memory/drafts';
import {useAppDispatch} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {appState} from '#/platform/appState';
import {isDesktop} from '#/platform/desktop';
import {findNavigatorPath} from '#/ui/header/useGoBack';

export interface DraftOptions {
  /**
   * Whether to save the draft if the player goes back on a desktop. Use false for settings, because
   * an abandoned change would be submitted together with the next one.
   */
  keepOnBack?: boolean;
}

/**
 * Saves a form's draft if the form is closed by something other than the player, such as a link, a
 * notification or the system. Saves nothing if the form closes itself or opens another screen in
 * its place, or if the player goes back on a phone. On a desktop, going back saves the draft,
 * because a mouse's thumb button or Alt+Left is easily pressed by accident.
 */
export function useSaveDraftOnInterruption(
  /** Returns the action that saves the current draft, or undefined if there is nothing to save. */
  getDraft: () => ReturnType<typeof saveDraft> | undefined,
  {keepOnBack = true}: DraftOptions = {},
): void {
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const getLatestDraft = useEffectEvent(getDraft);
  const container = use(NavigationContainerRefContext);
  const {key} = useRoute();
  useEffect(() => {
    const session = getSessionNumber();
    let isClosedByPlayer = false;
    // `beforeRemove` isn't emitted if new params of a parent navigator replace this screen. The
    // draft is then saved, because the player didn't close the form.
    const removeListener = navigation.addListener('beforeRemove', ({data: {action}}) => {
      const ownRouteKeys = findNavigatorPath(key, container?.getRootState())?.map(
        ({route}) => route.key,
      );
      const isSentByForm = Boolean(action.source && ownRouteKeys?.includes(action.source));
      const isKeptOnBack = isDesktop && keepOnBack;
      isClosedByPlayer = isSentByForm || (action.type === 'GO_BACK' && !isKeptOnBack);
    });
    const readDraft = () => getLatestDraft();
    openFormReaders.add(readDraft);
    return () => {
      removeListener();
      openFormReaders.delete(readDraft);
      const isSignedOut = session !== getSessionNumber();
      const draft = isClosedByPlayer || isSignedOut ? undefined : getLatestDraft();
      if (draft) dispatch(draft);
      // When the app went to the background, the drafts of all open forms were saved for the next
      // start. Save them again without this form, because it is no longer open.
      if (appState.current() !== 'active') dispatch(saveOpenForms());
    };
  }, [navigation, dispatch, container, key, keepOnBack]);
}
