import {createContext, type ReactNode, use, useEffect, useLayoutEffect, useState} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {openScreenFromOutside, type ScreenTarget} from '#/navigation/openScreen';
import {selectIsAppNavigatorLoaded} from '#/navigation/slice';
import {links} from '#/platform/links';
import {deeplinkOrOpenUrl} from './deeplinkOrOpenUrl';
import {onOpenedLink} from './openedLinks';
import {screenOfLink} from './pages';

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
let lastWaiting: ScreenTarget | undefined;

/**
 * Follows the links with which the system opens the app. One to a screen waits until the screens
 * are open; a later one takes its place.
 */
export function DynamicLinksProvider({children}: {children: ReactNode}) {
  const [waiting, setWaiting] = useState(lastWaiting);
  const canNavigate = useAppSelector(selectIsAppNavigatorLoaded);

  // Before effects, also as it goes: a link that comes then is for the next root.
  useLayoutEffect(
    () =>
      onOpenedLink(url => {
        const screen = screenOfLink(url);
        if (!screen) return void deeplinkOrOpenUrl(url);
        lastWaiting = screen;
        setWaiting(screen);
      }),
    [],
  );

  useEffect(() => {
    lastWaiting = waiting;
    links.setHasPendingLink(waiting !== undefined);
  }, [waiting]);

  // Before effects: a found match opens in one, and lies above whatever else opens.
  useLayoutEffect(() => {
    if (!waiting || !canNavigate) return;
    setWaiting(undefined);
    openScreenFromOutside(waiting, 'Deeplink');
  }, [waiting, canNavigate]);

  const forget = () => setWaiting(undefined);
  const inviteCode = waiting?.screen === 'AcceptInvite' ? waiting.params.inviteCode : undefined;
  return (
    <DynamicLinksContext value={{inviteCode, clearInviteCode: forget, removeURL: forget}}>
      {children}
    </DynamicLinksContext>
  );
}
