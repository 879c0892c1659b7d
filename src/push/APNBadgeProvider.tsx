import {type ReactNode, useEffect} from 'react';
import {useAppState} from '#/core/device/useAppState';
import logger from '#/core/log/logger';
import {pushNotifications} from '#/platform/pushNotifications';

/** Clears the number of notifications on the app icon when the app is opened. */
export function APNBadgeProvider({children}: {children: ReactNode}) {
  const isActive = useAppState() === 'active';
  useEffect(() => {
    if (isActive) pushNotifications.clearBadge().catch(logger.warn);
  }, [isActive]);
  return children;
}
