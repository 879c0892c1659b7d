import {useEffect, useEffectEvent, useRef} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {need} from '#/core/requests/requestArgsHooks';
import {isNotFound} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {useGetHub} from '#/hubs/data/hub/hooks';
import {selectHub} from '#/hubs/data/hub/selectors';
import {useGetHubMembership} from '#/hubs/data/memberships/hooks';
import {selectUserHubMembership} from '#/hubs/data/memberships/selectors';
import {useGetQueuesByEntity} from '#/matchmaking/data/queues/hooks';
import {useAfterGap} from '#/navigation/useAfterGap';
import {loadingAll, reload} from '#/ui/loaded/loading';
import {queuesOfHub} from '../useActiveQueue';

/** A hub, and what the player is to it. */
export function useHub(hubId: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const hub = useAppSelector(state => selectHub(state, {hubId}));
  const isMember = useAppSelector(state =>
    Boolean(selectUserHubMembership(state, {hubId, userId})),
  );
  const hubRequest = useGetHub({hubId});
  const queues = useGetQueuesByEntity(queuesOfHub(hubId));
  const membership = useGetHubMembership(() => ({hubId, userId: need(userId)}));

  // Leaving takes the request's record with it, which would count as loading for ever.
  const wasMember = useRef(isMember);
  const askAgain = useEffectEvent(() => reload(membership));
  useEffect(() => {
    if (wasMember.current && !isMember) askAgain();
    wasMember.current = isMember;
  }, [isMember]);

  const isOutsider = !isMember && isNotFound(membership.error);
  const loading = loadingAll(hubRequest, queues, {
    ...membership,
    error: isOutsider ? undefined : membership.error,
  });
  useAfterGap(loading.revalidate);
  return {
    hub,
    isMember,
    /** Neither holds while the answer is awaited, or when it didn't come. */
    isOutsider: isOutsider || (!isMember && !membership.isLoading && !membership.error),
    loading,
  };
}
