import {createContext, type ReactNode, use, useEffect, useLayoutEffect, useState} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {openScreenFromOutside, type ScreenTarget} from '#/navigation/openScreenFromOutside';
import {selectIsAppNavigatorLoaded} from '#/navigation/slice';
import {links} from '#/platform/links';
import {deeplinkOrOpenUrl} from './deeplinkOrOpenUrl';
import {getScreenForUrl} from './linkedPages';
import {subscribeToOpenedLinks} from './subscribeToOpenedLinks';

interface DynamicLinks {
  /**
   * The code from a pending invitation link. The link stays pending until the player has signed in.
   */
  inviteCode?: string;
  clearInviteCode: () => void;
  /** Discards the pending link. */
  removeURL: () => void;
}

const DynamicLinksContext = createContext<DynamicLinks>({
  clearInviteCode: () => {},
  removeURL: () => {},
});

export const useInviteCode = (): DynamicLinks => use(DynamicLinksContext);

/** Stored outside of React, so that a pending link survives if the phone unmounts the root view. */
let lastPendingScreen: ScreenTarget | undefined;

/**
 * Follows the links with which the system opens the app. A link to a screen stays pending until the
 * app's screens are ready. A newer link replaces the pending one.
 */
export function DynamicLinksProvider({children}: {children: ReactNode}) {
  const [pendingScreen, setPendingScreen] = useState(lastPendingScreen);
  const canNavigate = useAppSelector(selectIsAppNavigatorLoaded);

  // Use a layout effect, because it unsubscribes at once when the root view unmounts. Links that
  // arrive after that wait for the next root view.
  useLayoutEffect(
    () =>
      subscribeToOpenedLinks(url => {
        const screen = getScreenForUrl(url);
        if (!screen) return void deeplinkOrOpenUrl(url);
        lastPendingScreen = screen;
        setPendingScreen(screen);
      }),
    [],
  );

  useEffect(() => {
    lastPendingScreen = pendingScreen;
    links.setHasPendingLink(pendingScreen !== undefined);
  }, [pendingScreen]);

  // Use a layout effect, so that the link's screen opens before the screen for a found match. The
  // player must see the match on top.
  useLayoutEffect(() => {
    if (!pendingScreen || !canNavigate) return;
    setPendingScreen(undefined);
    openScreenFromOutside(pendingScreen, 'Deeplink');
  }, [pendingScreen, canNavigate]);

  const clearPendingScreen = () => setPendingScreen(undefined);
  const inviteCode =
    pendingScreen?.screen === 'AcceptInvite' ? pendingScreen.params.inviteCode : undefined;
  return (
    <DynamicLinksContext
      value={{inviteCode, clearInviteCode: clearPendingScreen, removeURL: clearPendingScreen}}
    >
      {children}
    </DynamicLinksContext>
  );
}
