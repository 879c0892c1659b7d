import {useEffect, useEffectEvent, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId, selectEmailVerified} from '#/auth/currentUser/account';
import {selectConnectedGames} from '#/auth/currentUser/games';
import {getOwn} from '#/core/records';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {REFETCH_AFTER_CHANGE, type RequestOptions} from '#/core/requests/types';
import {isMissingRecordError, isNotFound} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {selectMemberships} from '#/missions/data/memberships/selectors';
import {useLiveTeam} from '#/teams/data/useLiveTeam';
import {
  useChampionshipParticipantsUpdated,
  useChampionshipUpdated,
  useGetChampionship,
} from '#/tournaments/data/championship/hooks';
import {
  selectGame,
  selectIsQueueAvailable,
  selectIsStatusFromEvent,
  selectScreeningId,
  selectStatus,
} from '#/tournaments/data/championship/selectors';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {
  useChampionshipJoinQueueUpdated,
  useGetChampionshipJoinQueue,
  useGetChampionshipJoinQueueEntry,
  useGetChampionshipJoinQueueMatch,
} from '#/tournaments/data/joinQueue/hooks';
import {selectJoinQueueEntry} from '#/tournaments/data/joinQueue/selectors';
import {useGetChampionshipRegistration} from '#/tournaments/data/registration/hooks';
import {useChampionshipLiveResults} from '#/tournaments/data/results/hooks';
import {selectChampionshipScreeningUserProgress} from '#/tournaments/data/screening/selectors';
import {useJoinScreening} from '#/tournaments/data/screening/useJoinScreening';
import {useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import {getLineUpPlayerIds} from '#/tournaments/joining/banner/members';

/** Returns a string that changes when the user might have met another requirement for joining. */
function selectRequirementsState(state: RootState, args: WithChampionshipId): string {
  const screeningId = selectScreeningId(state, args);
  return JSON.stringify([
    getOwn(selectConnectedGames(state), selectGame(state, args)),
    selectEmailVerified(state),
    selectMemberships(state).map(({membershipType}) => membershipType),
    Boolean(selectChampionshipScreeningUserProgress(state, {screeningId})?.completed),
  ]);
}

/** Loads a tournament and the user's participation in it, and keeps both up to date. */
export function useTournaments({championshipId}: WithChampionshipId) {
  const userId = useAppSelector(selectCurrentUserId);
  const hasQueue = useAppSelector(state => selectIsQueueAvailable(state, {championshipId}));
  const queueMatchId = useAppSelector(
    state => selectJoinQueueEntry(state, {championshipId})?.queueMatchId,
  );
  const {subscription, subscriptionRequest} = useOwnSubscription(championshipId);
  const teamId = subscription?.team?.type === 'premade' && subscription.team.id;
  const registrationId = subscription?.registration?.id;

  const championshipRequest = useGetChampionship({championshipId});
  const joinScreening = useJoinScreening({championshipId});
  const queueRequest = useGetChampionshipJoinQueue(() =>
    skipIfMissing(hasQueue && {championshipId}),
  );
  const queueEntryRequest = useGetChampionshipJoinQueueEntry(() => ({
    championshipId,
    userId: skipIfMissing(hasQueue && userId),
  }));
  useGetChampionshipJoinQueueMatch(() => ({
    championshipId,
    queueMatchId: skipIfMissing(queueMatchId),
  }));
  const registrationRequest = useGetChampionshipRegistration(() => ({
    championshipId,
    registrationId: skipIfMissing(registrationId),
  }));
  const teamRequest = useLiveTeam(teamId);

  useChampionshipUpdated({championshipId});
  useChampionshipParticipantsUpdated({championshipId});
  useChampionshipLiveResults({championshipId});
  useChampionshipJoinQueueUpdated({championshipId});

  // When the tournament enters another phase, the server might change the user's entry without
  // sending an event for it. If the new phase comes from a response, the entry needs no refetch,
  // because this page requests both at the same time.
  const status = useAppSelector(state => selectStatus(state, {championshipId}));
  const isStatusFromEvent = useAppSelector(state =>
    selectIsStatusFromEvent(state, {championshipId}),
  );
  const refetchEntry = useEffectEvent(() => {
    if (isStatusFromEvent) subscriptionRequest.revalidate(REFETCH_AFTER_CHANGE);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: rerun when the status changes
  useEffect(() => refetchEntry(), [status]);

  // If a player is in the line-up but not in the loaded team, the player has either left the team
  // or joined it recently. Refetch the team to find out.
  const memberIds = teamRequest.data?.members_ids;
  const unknownPlayerIds =
    memberIds &&
    getLineUpPlayerIds(subscription)
      .filter(id => !memberIds.includes(id))
      .join();
  const refetchTeam = useEffectEvent(() => teamRequest.revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    if (unknownPlayerIds) refetchTeam();
  }, [unknownPlayerIds]);

  // Request a missing registration again once the status is "preJoined", because it exists by then.
  const isPreJoined = subscription?.status === 'preJoined';
  const loadMissingRegistration = useEffectEvent(() => {
    if (!registrationRequest.data) registrationRequest.revalidate(REFETCH_AFTER_CHANGE);
  });
  useEffect(() => {
    if (isPreJoined) loadMissingRegistration();
  }, [isPreJoined]);

  // The server might not send an event when the user meets another requirement, so refetch the
  // registration.
  const requirementsState = useAppSelector(state =>
    selectRequirementsState(state, {championshipId}),
  );
  const refetchRegistration = useEffectEvent(() => {
    if (registrationRequest.data) registrationRequest.revalidate(REFETCH_AFTER_CHANGE);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: rerun when the requirements change
  useEffect(() => refetchRegistration(), [requirementsState]);

  // It isn't an error if the server responds that the user hasn't joined or has no registration.
  const hasSubscriptionError =
    Boolean(subscriptionRequest.error) && !isMissingRecordError(subscriptionRequest.error);
  const hasRegistrationError =
    !registrationRequest.data &&
    Boolean(registrationRequest.error) &&
    !isNotFound(registrationRequest.error);

  // The page waits only for the first response. During a refetch, it shows the previous data.
  const [hasLoadedEntry, setHasLoadedEntry] = useState(false);
  if (!hasLoadedEntry && !subscriptionRequest.isLoading) setHasLoadedEntry(true);

  const requests = [
    championshipRequest,
    queueRequest,
    subscriptionRequest,
    teamRequest,
    queueEntryRequest,
    registrationRequest,
  ];
  return {
    championshipRequest,
    hasEntryError: subscription ? hasRegistrationError : hasSubscriptionError,
    isEntryLoading: !hasLoadedEntry,
    isLoadingTournament:
      joinScreening.isLoadingScreening || requests.some(request => request.isLoading),
    isRevalidating:
      joinScreening.isRevalidating || requests.some(request => request.isRevalidating),
    revalidateTournament(options?: RequestOptions) {
      for (const request of requests) request.revalidate(options);
      joinScreening.revalidateScreening(options);
    },
  };
}
