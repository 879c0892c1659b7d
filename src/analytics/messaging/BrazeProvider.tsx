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

/** The token that was registered for pushes at an earlier start. */
async function registerCachedToken(): Promise<void> {
  const token = await getCachedDeviceToken();
  if (token) customerMessaging.registerForPushes(token);
}

/** Tells the customer-messaging service who the player is. After a sign-out it keeps the last one. */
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
