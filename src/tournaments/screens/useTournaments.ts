import {useEffect, useEffectEvent, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId, selectEmailVerified} from '#/auth/currentUser/account';
import {selectConnectedGames} from '#/auth/currentUser/games';
import {getOwn} from '#/core/records';
import {requireArg} from '#/core/requests/requestArgsHooks';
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
  selectScreeningId,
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
import {playersOf} from '#/tournaments/joining/banner/members';

/** What the sign-up service asks of a player, as far as this phone knows it. */
function selectStanding(state: RootState, by: WithChampionshipId): string {
  const screeningId = selectScreeningId(state, by);
  return JSON.stringify([
    getOwn(selectConnectedGames(state), selectGame(state, by)),
    selectEmailVerified(state),
    selectMemberships(state).map(({membershipType}) => membershipType),
    Boolean(selectChampionshipScreeningUserProgress(state, {screeningId})?.completed),
  ]);
}

/** Keeps a tournament, and all that tells where the user stands in it, loaded and current. */
export function useTournaments({championshipId}: WithChampionshipId) {
  const userId = useAppSelector(selectCurrentUserId);
  const hasQueue = useAppSelector(state => selectIsQueueAvailable(state, {championshipId}));
  const queueMatchId = useAppSelector(
    state => selectJoinQueueEntry(state, {championshipId})?.queueMatchId,
  );
  const {subscription, loading: ownEntry} = useOwnSubscription(championshipId);
  const teamId = subscription?.team?.type === 'premade' && subscription.team.id;
  const registrationId = subscription?.registration?.id;

  const championship = useGetChampionship({championshipId});
  const screening = useJoinScreening({championshipId});
  const queue = useGetChampionshipJoinQueue(() => requireArg(hasQueue && {championshipId}));
  const queueEntry = useGetChampionshipJoinQueueEntry(() => ({
    championshipId,
    userId: requireArg(hasQueue && userId),
  }));
  useGetChampionshipJoinQueueMatch(() => ({
    championshipId,
    queueMatchId: requireArg(queueMatchId),
  }));
  const registration = useGetChampionshipRegistration(() => ({
    championshipId,
    registrationId: requireArg(registrationId),
  }));
  const team = useLiveTeam(teamId);

  useChampionshipUpdated({championshipId});
  useChampionshipParticipantsUpdated({championshipId});
  useChampionshipLiveResults({championshipId});
  useChampionshipJoinQueueUpdated({championshipId});

  // Whoever the line-up names without being in the team has left it, or joined since it was read.
  const members = team.data?.members_ids;
  const strangers =
    members &&
    playersOf(subscription)
      .filter(id => !members.includes(id))
      .join();
  const readTeam = useEffectEvent(() => team.revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    if (strangers) readTeam();
  }, [strangers]);

  // A registration that could not be read at the join exists by now.
  const isPreJoined = subscription?.status === 'preJoined';
  const readRegistration = useEffectEvent((isHeld: boolean) => {
    if (Boolean(registration.data) === isHeld) registration.revalidate(REFETCH_AFTER_CHANGE);
  });
  useEffect(() => {
    if (isPreJoined) readRegistration(false);
  }, [isPreJoined]);

  // No push need tell that it asks for less now.
  const standing = useAppSelector(state => selectStanding(state, {championshipId}));
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is read again whenever this changes
  useEffect(() => readRegistration(true), [standing]);

  // Only an answer can say that the user hasn't joined, or has no team to show.
  const isEntryUnknown = subscription
    ? !registration.data && Boolean(registration.error) && !isNotFound(registration.error)
    : Boolean(ownEntry.error) && !isMissingRecordError(ownEntry.error);

  // Later reads hold nothing back: what the first has said stands meanwhile.
  const [isEntryRead, setIsEntryRead] = useState(false);
  if (!isEntryRead && !ownEntry.isLoading) setIsEntryRead(true);

  const reads = [championship, queue, ownEntry, team, queueEntry, registration];
  return {
    championship,
    isEntryUnknown,
    isEntryAwaited: !isEntryRead,
    isLoadingTournament: screening.isLoadingScreening || reads.some(read => read.isLoading),
    isRevalidating: screening.isRevalidating || reads.some(read => read.isRevalidating),
    revalidateTournament(options?: RequestOptions) {
      for (const read of reads) read.revalidate(options);
      screening.revalidateScreening(options);
    },
  };
}
