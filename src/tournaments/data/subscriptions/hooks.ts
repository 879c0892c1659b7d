/*
 * Binds the requests and socket events for tournament entries to React hooks. Each request hook
 * pairs a request with a selector that finds the result in the store, except for the two removals,
 * which have no result to select. `useOwnSubscription` goes further: it sends the request but
 * reads the entry by user, so that joins and events show up without another response.
 */
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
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

/**
 * These two selectors are shared by the hooks below. Which one fits depends on the response: a
 * single entry or a list of entries.
 */
const selectSubscriptionByRequest = createSelectEntityByRequest<Subscription>();
const selectSubscriptionsByRequest = createSelectEntityListByRequest<Subscription>();

export const useGetChampionshipSubscriptionsByUser = createUseRequestHook(
  getChampionshipSubscriptionsByUser,
  selectSubscriptionByRequest,
);

/** Loads the user's tournament entry (`subscription`), if `championshipId` is set. */
export function useOwnSubscription(championshipId?: string) {
  const userId = useAppSelector(selectCurrentUserId);
  // Both IDs are part of the request path, so both are guarded. The user ID is missing while
  // nobody is signed in.
  const subscriptionRequest = useGetChampionshipSubscriptionsByUser(() => ({
    championshipId: skipIfMissing(championshipId),
    userId: skipIfMissing(userId),
  }));
  // Read the entry from the store instead of the response. An entry might have been added since,
  // because the user has joined or an event has arrived.
  const subscription = useAppSelector(state =>
    selectChampionshipSubscriptionByUserId(state, {championshipId, userId}),
  );
  // The two values can differ: `subscriptionRequest` describes the request, while `subscription`
  // is what the store holds now.
  return {subscriptionRequest, subscription};
}

/**
 * The same request as `useGetChampionshipSubscriptionsByUser`, but sent when the component asks
 * for it.
 */
export const useDispatchableChampionshipSubscriptionsByUser = createUseDispatchableRequestHook(
  getChampionshipSubscriptionsByUser,
  selectSubscriptionByRequest,
);
/**
 * Loads page by page, which works because the request accepts `limit` and `offset`.
 */
export const useGetChampionshipSubscriptions = createUseLoadMoreRequestHook(
  getChampionshipSubscriptions,
  selectSubscriptionsByRequest,
);
/** Sends no request until `dispatchRequest` is called. */
export const useGetChampionshipSubscriptionsByTeam = createUseDispatchableRequestHook(
  getChampionshipSubscriptionsByTeam,
  selectSubscriptionByRequest,
);
export const useGetTeamSubscriptions = createUseRequestHook(
  getTeamSubscriptions,
  selectSubscriptionsByRequest,
);

export const useJoinChampionship = createUseDispatchableRequestHook(
  joinChampionship,
  selectSubscriptionByRequest,
);
export const useUpdateSubscription = createUseDispatchableRequestHook(
  updateSubscription,
  selectSubscriptionByRequest,
);
/**
 * A second name for the same hook, so a change to `useUpdateSubscription` affects the users of
 * both.
 */
export const useDispatchableUpdateSubscription = useUpdateSubscription;
/**
 * Its arguments need `subscriptionId` instead of `teamId`.
 */
export const useDispatchableUpdateSubscriptionV2 = createUseDispatchableRequestHook(
  updateSubscriptionV2,
  selectSubscriptionByRequest,
);
/**
 * The slice passes no failure reducer for this request, unlike for joining and updating.
 */
export const useCheckIn = createUseDispatchableRequestHook(checkIn, selectSubscriptionByRequest);
/**
 * Takes no selector, because the slice deletes the team's entries on success.
 */
export const useRemoveSubscription = createUseDispatchableRequestHook(removeSubscription);
/**
 * On success, the slice takes the user out of the stored role lists. Components see this through
 * the entry selectors, not through a result of this hook.
 */
export const useRemoveSubscriptionMember =
  createUseDispatchableRequestHook(removeSubscriptionMember);

/**
 * Expects the socket action itself. `championshipJoinedAction` would not do, as it is a plain
 * action creator for the data that arrives.
 */
export const useChampionshipJoined = createUseSocketActionHook(championshipJoined);
export const useChampionshipLeft = createUseSocketActionHook(championshipLeft);
export const useChampionshipSubscriptionUpdated = createUseSocketActionHook(
  championshipSubscriptionUpdated,
);
