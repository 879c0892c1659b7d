/*
 * Gathers what the joining screens need to know about a tournament and the user's entry, and
 * reports joining steps to analytics. The hook combines several store selectors and derives from
 * them whether the user leads the entry. The tracking function is independent of the hook and
 * takes the championship from its caller.
 */
import type {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {
  selectChampionship,
  selectIsPreRegistrationEnabled,
} from '#/tournaments/data/championship/selectors';
import type {Championship} from '#/tournaments/data/championship/types';
import {selectChampionshipSubscriptionByUserId} from '#/tournaments/data/subscriptions/selectors';

/** Reads a tournament and the user's entry in it from the store, without requesting them. */
export function useTournamentEntry(championshipId: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const championship = useAppSelector(state => selectChampionship(state, {championshipId}));
  const subscription = useAppSelector(state =>
    selectChampionshipSubscriptionByUserId(state, {championshipId, userId}),
  );
  const isPreRegistration = useAppSelector(state =>
    selectIsPreRegistrationEnabled(state, {championshipId}),
  );
  // Without the first check, a missing user ID would equal the missing leader of a missing
  // subscription, and a signed-out visitor would count as leader.
  const isLeader = userId !== undefined && subscription?.leader === userId;
  return {userId, championship, subscription, isLeader, isPreRegistration};
}

/** Reports to product analytics that the user has completed a step of joining. */
export function trackJoinStep(
  event: (typeof EVENTS)[keyof typeof EVENTS],
  championship?: Championship,
): void {
  // The event is sent even without a championship, with its ID and game undefined.
  mixpanelService.track(event, {
    entity_type: 'championship',
    entity_id: championship?.id,
    game: championship?.game,
  });
}
