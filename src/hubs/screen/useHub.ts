import {useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {RequestStatus} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {useGetHub} from '#/hubs/data/hub/hooks';
import {selectHub} from '#/hubs/data/hub/selectors';
import {useGetHubMembership} from '#/hubs/data/memberships/hooks';
import {selectUserHubMembership} from '#/hubs/data/memberships/selectors';
import {useGetQueuesByEntity} from '#/matchmaking/data/queues/hooks';
import {combineLoading, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {getHubQueuesArgs} from '../useActiveQueue';

/** A hub, and what the player is to it. */
export function useHub(hubId: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const hub = useAppSelector(state => selectHub(state, {hubId}));
  const isMember = useAppSelector(state =>
    Boolean(selectUserHubMembership(state, {hubId, userId})),
  );
  const hubRequest = useGetHub({hubId});
  const queues = useGetQueuesByEntity(getHubQueuesArgs(hubId));
  // A player may have been thrown out while nothing was heard.
  const membership = useGetHubMembership(() => ({hubId, userId: requireArg(userId)}), {
    staleTime: 0,
  });

  // Once answered it stays so: leaving takes the request's record with it, and asking again must not
  // take away a button that is linking the game.
  const [isMembershipKnown, setIsMembershipKnown] = useState(false);
  if (!isMembershipKnown && (isMember || membership.status === RequestStatus.Loaded))
    setIsMembershipKnown(true);

  const loading = combineLoading(treatNotFoundAsGone(hubRequest), queues, {
    ...membership,
    isLoading: membership.isLoading && !isMembershipKnown,
  });
  useBackgroundRefetch(loading.revalidate);
  return {hub, isMember, isNonMember: isMembershipKnown && !isMember, loading};
}
