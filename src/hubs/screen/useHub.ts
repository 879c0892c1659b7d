import {useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {RequestStatus} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {useGetHub} from '#/hubs/data/hub/hooks';
import {selectHub} from '#/hubs/data/hub/selectors';
import {useGetHubMembership} from '#/hubs/data/memberships/hooks';
import {selectUserHubMembership} from '#/hubs/data/memberships/selectors';
import {useGetQueuesByEntity} from '#/matchmaking/data/queues/hooks';
import {combineRequests, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {useIsGone} from '#/ui/entity/GonePage';
import {getHubQueuesArgs} from '../useActiveQueue';

/** Loads a hub and checks whether the current user is a member. */
export function useHub(hubId: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const hub = useAppSelector(state => selectHub(state, {hubId}));
  const isMember = useAppSelector(state =>
    Boolean(selectUserHubMembership(state, {hubId, userId})),
  );
  const hubRequest = useGetHub({hubId});
  const queues = useGetQueuesByEntity(getHubQueuesArgs(hubId));
  // Always refetch, because the player might have been removed from the hub while the app was
  // offline.
  const membership = useGetHubMembership(() => ({hubId, userId: skipIfMissing(userId)}), {
    staleTime: 0,
  });

  // Remember that the membership was loaded. Otherwise, each refetch would unmount the join button,
  // even while the player is linking a game with it.
  const [isMembershipKnown, setIsMembershipKnown] = useState(false);
  if (!isMembershipKnown && (isMember || membership.status === RequestStatus.Loaded))
    setIsMembershipKnown(true);

  const request = combineRequests(treatNotFoundAsGone(hubRequest), queues, {
    ...membership,
    isLoading: membership.isLoading && !isMembershipKnown,
  });
  useBackgroundRefetch(request.revalidate);
  const isGone = useIsGone(hubRequest);
  return {hub, isMember, isNonMember: isMembershipKnown && !isMember, isGone, request};
}
