/*
 * Requests the signed-in user's subscriptions for a championship and reads the matching one from
 * the store, returning it along with the request's state.
 */
import {useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {need} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetChampionshipSubscriptionsByUser} from '#/tournaments/data/subscriptions/hooks';
import {makeSelectCurrentUserChampionshipSubscription} from '#/tournaments/data/subscriptions/selectors';

/** The player's team as it is entered in a tournament. Without a tournament nothing is asked. */
export function useOwnSubscription(championshipId?: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const loading = useGetChampionshipSubscriptionsByUser(() => ({
    userId: need(userId),
    championshipId: need(championshipId),
  }));
  // React calls the factory once, on the first render, so each component using this hook keeps its
  // own selector.
  const [select] = useState(makeSelectCurrentUserChampionshipSubscription);
  return {loading, subscription: useAppSelector(state => select(state, {championshipId}))};
}
