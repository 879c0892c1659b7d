/*
 * Decides which podium place to show once a tournament has finished. One condition starts both the
 * request for results and the loading of the table, and each source counts only after it has been
 * fetched while that condition holds. The place from the results goes first, and the table fills
 * in when they give none.
 */
import {useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectFeatureFlagValue} from '#/core/flags/selectors';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import type {RequestOptions} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useGetChampionshipResults} from '#/tournaments/data/results/hooks';
import {selectChampionshipResult} from '#/tournaments/data/results/selectors';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {isFetching, type LoadingState} from '#/ui/async/loadingState';
import {useRankings} from '../results/useRankings';
import {findTopThreePlace, getTopThreeUserRanking} from './podium';

/** Whether a request has succeeded since `isDue` became true. */
function useIsRefetchedSince(isDue: boolean, request: LoadingState): boolean {
  // The steps run in order, and a place needs the last one. Data already in the store leaves the
  // step at waiting, because only a request seen in progress moves it on.
  const [step, setStep] = useState<'waiting' | 'fetching' | 'fetched'>('waiting');
  const isFetchingNow = isDue && isFetching(request);
  // Starting over here makes a tournament that finishes a second time wait for new responses.
  if (!isDue && step !== 'waiting') setStep('waiting');
  if (isFetchingNow && step === 'waiting') setStep('fetching');
  // A failed request stays at fetching, so a later successful retry still completes the step.
  if (isDue && !isFetchingNow && step === 'fetching' && !request.error) setStep('fetched');
  // The step is reset only by the next render, so the condition is checked here too.
  return isDue && step === 'fetched';
}

/**
 * Returns the user's place if they finished the tournament among the first three. The place is
 * shown only in tournaments with the registration mode "EASY_JOIN".
 */
export function usePodiumPlace({championshipId}: WithChampionshipId) {
  const userId = useAppSelector(selectCurrentUserId);
  const {championship, subscription} = useTournamentEntry(championshipId);
  const isFeatureEnabled = useAppSelector(state =>
    selectFeatureFlagValue(state, {flagCode: 'END_OF_TOURNAMENT_SCREEN'}),
  );
  const shouldShowPlace =
    Boolean(isFeatureEnabled) &&
    championship?.status === 'finished' &&
    championship.registrationMode === 'EASY_JOIN';

  // Use only results that were requested after the tournament had finished, because earlier results
  // might be outdated.
  const resultsRequest = useGetChampionshipResults(
    () => skipIfMissing(shouldShowPlace && {championshipId}),
    {
      forceNew: true,
    },
  );
  const results = useAppSelector(state => selectChampionshipResult(state, {championshipId}));
  const rankingsTable = useRankings({championshipId, isShown: shouldShowPlace});
  const areResultsFetched = useIsRefetchedSince(shouldShowPlace, resultsRequest);
  const isTableFetched = useIsRefetchedSince(shouldShowPlace, rankingsTable.request);

  const resultsPlace =
    areResultsFetched && findTopThreePlace(results, {userId, teamId: subscription?.team?.id});
  const rankingsPlace =
    isTableFetched && getTopThreeUserRanking(rankingsTable.rankings, userId)?.position;
  // A source that isn't ready gives false, which becomes undefined here. With no place in the
  // results and position 2 in the table, the place is 2.
  return {
    place: resultsPlace || rankingsPlace || undefined,
    // Either source can supply the place, so both are requested again.
    revalidate(options?: RequestOptions) {
      resultsRequest.revalidate(options);
      rankingsTable.request.revalidate(options);
    },
  };
}
