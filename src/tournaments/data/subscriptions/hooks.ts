import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {championshipJoined, championshipLeft, championshipSubscriptionUpdated} from './events';
import {
  checkIn,
  getChampionshipSubscriptions,
  getChampionshipSubscriptionsByTeam,
  getChampionshipSubscriptionsByUser,
  getTeamSubscriptions,
  joinChampionship,
  removeSubscription,
  removeSubscriptionMember,
  updateSubscription,
  updateSubscriptionV2,
} from './requests';
import {selectChampionshipSubscriptionByUserId} from './selectors';
import type {Subscription} from './types';

const one = createSelectEntityByRequest<Subscription>();
const list = createSelectEntityListByRequest<Subscription>();

export const useGetChampionshipSubscriptionsByUser = createUseRequestHook(
  getChampionshipSubscriptionsByUser,
  one,
);

/** Reads how the user is entered in a tournament. Without a tournament nothing is asked. */
export function useOwnSubscription(championshipId?: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const loading = useGetChampionshipSubscriptionsByUser(() => ({
    championshipId: requireArg(championshipId),
    userId: requireArg(userId),
  }));
  // A join or a push may bring it too.
  const subscription = useAppSelector(state =>
    selectChampionshipSubscriptionByUserId(state, {championshipId, userId}),
  );
  return {loading, subscription};
}

export const useDispatchableChampionshipSubscriptionsByUser = createUseDispatchableRequestHook(
  getChampionshipSubscriptionsByUser,
  one,
);
export const useGetChampionshipSubscriptions = createUseLoadMoreRequestHook(
  getChampionshipSubscriptions,
  list,
);
/** Asks for nothing until it is told to. */
export const useGetChampionshipSubscriptionsByTeam = createUseDispatchableRequestHook(
  getChampionshipSubscriptionsByTeam,
  one,
);
export const useGetTeamSubscriptions = createUseRequestHook(getTeamSubscriptions, list);

export const useJoinChampionship = createUseDispatchableRequestHook(joinChampionship, one);
export const useUpdateSubscription = createUseDispatchableRequestHook(updateSubscription, one);
export const useDispatchableUpdateSubscription = useUpdateSubscription;
export const useDispatchableUpdateSubscriptionV2 = createUseDispatchableRequestHook(
  updateSubscriptionV2,
  one,
);
export const useCheckIn = createUseDispatchableRequestHook(checkIn, one);
export const useRemoveSubscription = createUseDispatchableRequestHook(removeSubscription);
export const useRemoveSubscriptionMember =
  createUseDispatchableRequestHook(removeSubscriptionMember);

export const useChampionshipJoined = createUseSocketActionHook(championshipJoined);
export const useChampionshipLeft = createUseSocketActionHook(championshipLeft);
export const useChampionshipSubscriptionUpdated = createUseSocketActionHook(
  championshipSubscriptionUpdated,
);
