import {useEffect, useEffectEvent} from 'react';
import {selectIsOnline} from '#/core/device/connectivity';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppSelector} from '#/core/store/hooks';

/**
 * Calls `reload` when the network returns. Render this next to a picture that failed to load. The
 * tabs of the app are never closed, so their pictures would otherwise be missing until a restart.
 */
export function ReloadWhenOnline({reload}: {reload: () => void}) {
  const isOnline = useAppSelector(selectIsOnline);
  const wasOffline = usePrevious(isOnline) === false;
  const handleReturn = useEffectEvent(reload);
  useEffect(() => {
    if (isOnline && wasOffline) handleReturn();
  }, [isOnline, wasOffline]);
  return null;
}
