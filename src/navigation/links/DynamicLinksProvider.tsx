import {createContext, type ReactNode, use, useEffect, useLayoutEffect, useState} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {openScreenFromOutside, type ScreenTarget} from '#/navigation/openScreenFromOutside';
import {selectIsAppNavigatorLoaded} from '#/navigation/slice';
import {links} from '#/platform/links';
import {deeplinkOrOpenUrl} from './deeplinkOrOpenUrl';
import {getScreenForUrl} from './linkedPages';
import {subscribeToOpenedLinks} from './subscribeToOpenedLinks';

interface DynamicLinks {
  /** The code of an invite that waits for somebody to sign in. */
  inviteCode?: string;
  clearInviteCode: () => void;
  /** Forgets whatever link waits. */
  removeURL: () => void;
}

const DynamicLinksContext = createContext<DynamicLinks>({
  clearInviteCode: () => {},
  removeURL: () => {},
});

export const useInviteCode = (): DynamicLinks => use(DynamicLinksContext);

/** Also for the next root, should the phone take this one down. */
let lastPendingScreen: ScreenTarget | undefined;

/**
 * Follows the links with which the system opens the app. One to a screen waits until the screens
 * are open; a later one takes its place.
 */
export function DynamicLinksProvider({children}: {children: ReactNode}) {
  const [pendingScreen, setPendingScreen] = useState(lastPendingScreen);
  const canNavigate = useAppSelector(selectIsAppNavigatorLoaded);

  // Before effects, also as it goes: a link that comes then is for the next root.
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

  // Before effects: a found match opens in one, and lies above whatever else opens.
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
