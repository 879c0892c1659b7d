import {createContext, type ReactNode, useContext, useEffect} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {customerMessaging} from '#/platform/customerMessaging';
import type {Properties} from '#/platform/productAnalytics';
import {getCachedDeviceToken} from '#/push/pushService';

interface CustomEvent {
  eventName: string;
  data?: Properties;
}

interface Messaging {
  logEvent: (event: CustomEvent) => void;
}

export const BrazeContext = createContext<Messaging>({logEvent: () => undefined});

const messaging: Messaging = {
  logEvent: ({eventName, data}) => customerMessaging.logEvent(eventName, data),
};

/** Gives Braze the push token that was stored at an earlier start of the app. */
async function registerCachedToken(): Promise<void> {
  const token = await getCachedDeviceToken();
  if (token) customerMessaging.registerForPushes(token);
}

/**
 * Tells Braze, our customer-messaging service, which player uses the phone. Signing out doesn't
 * change that, so Braze keeps sending messages to the last player.
 */
export function BrazeProvider({children}: {children: ReactNode}) {
  const userId = useAppSelector(selectCurrentUserId);
  useEffect(() => {
    if (userId) customerMessaging.identify(userId);
  }, [userId]);
  useEffect(() => {
    registerCachedToken().catch(() => undefined);
  }, []);
  return <BrazeContext value={messaging}>{children}</BrazeContext>;
}

export const useBraze = (): Messaging => useContext(BrazeContext);
