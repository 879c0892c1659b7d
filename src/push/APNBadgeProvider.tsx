import {type ReactNode, useEffect} from 'react';
import {useAppState} from '#/core/device/useAppState';
import logger from '#/core/log/logger';
import {pushNotifications} from '#/platform/pushNotifications';

/** Pushes put a number on the app's icon. Whoever opens the app has seen it. */
export function APNBadgeProvider({children}: {children: ReactNode}) {
  const isActive = useAppState() === 'active';
  useEffect(() => {
    if (isActive) pushNotifications.clearBadge().catch(logger.warn);
  }, [isActive]);
  return children;
}
