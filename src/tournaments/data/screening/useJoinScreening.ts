import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useOnResume} from '#/core/device/useOnResume';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {REFETCH_AFTER_CHANGE, type RequestOptions} from '#/core/requests/types';
import {isMissingRecordError} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {selectScreeningId} from '../championship/selectors';
import type {WithChampionshipId} from '../championship/types';
import {selectChampionshipSubscriptionByUserId} from '../subscriptions/selectors';
import {
  useCreateUserScreeningProgress,
  useGetChampionshipScreening,
  useGetUserScreeningProgressRequest,
  useRefreshUserScreeningProgress,
} from './hooks';
import {selectChampionshipScreeningUserProgress} from './selectors';
import {hasUnverifiedStep} from './steps';

/**
 * Loads a tournament's screening, which contains the steps that players must complete. Also loads
 * the user's progress, or creates it if there is none.
 */
export function useJoinScreening({championshipId}: WithChampionshipId) {
  const userId = useAppSelector(selectCurrentUserId);
  const screeningId = useAppSelector(state => selectScreeningId(state, {championshipId}));
  const storedProgress = useAppSelector(state =>
    selectChampionshipScreeningUserProgress(state, {screeningId}),
  );
  const getRequestArgs = () => ({
    screeningId: skipIfMissing(screeningId),
    userId: skipIfMissing(userId),
  });
  const screeningRequest = useGetChampionshipScreening(() => ({
    screening_id: getRequestArgs().screeningId,
  }));
  const progressRequest = useGetUserScreeningProgressRequest(getRequestArgs);
  const progressCreation = useCreateUserScreeningProgress();
  const progressRefresh = useRefreshUserScreeningProgress();

  // Refetch the progress when the user's tournament entry (`subscription`) changes, because the
  // server deletes the progress when the user leaves the tournament.
  const subscriptionId = useAppSelector(
    state => selectChampionshipSubscriptionByUserId(state, {championshipId, userId})?.id,
  );
  const hasJoined = useRef(false);
  const refetchProgress = useEffectEvent(() => progressRequest.revalidate({forceNew: true}));
  useEffect(() => {
    if (hasJoined.current) refetchProgress();
    else hasJoined.current = subscriptionId !== undefined;
  }, [subscriptionId]);

  // If the user's progress is no longer complete, the organizer might have added a step.
  const isComplete = storedProgress && Boolean(storedProgress.completed);
  const wasComplete = useRef(isComplete);
  const refetchSteps = useEffectEvent(() => screeningRequest.revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    if (wasComplete.current && isComplete === false) refetchSteps();
    wasComplete.current = isComplete;
  }, [isComplete]);

  // Create or refresh the progress only once per response. Otherwise, repeated failures could cause
  // an endless loop of requests.
  const isProgressMissing = !storedProgress && isMissingRecordError(progressRequest.error);
  const createProgress = useEffectEvent(
    () => void progressCreation.dispatchRequest(getRequestArgs),
  );
  useEffect(() => {
    if (isProgressMissing) createProgress();
  }, [isProgressMissing]);

  const isUnverified =
    hasUnverifiedStep(storedProgress) &&
    !progressRequest.isLoading &&
    !progressRequest.isRevalidating;
  const refreshProgress = useEffectEvent(
    () => void progressRefresh.dispatchRequest(getRequestArgs),
  );
  useEffect(() => {
    if (isUnverified) refreshProgress();
  }, [isUnverified]);

  function revalidateScreening(options?: RequestOptions) {
    progressRequest.revalidate(options);
    screeningRequest.revalidate(options);
  }
  // Refetch when the player returns to the app. They might have completed a step outside it, such
  // as linking an account.
  useOnResume(() => {
    screeningRequest.revalidate({force: true, isBackground: true});
    if (isUnverified) refreshProgress();
  }, useIsFocused());

  return {
    isLoadingScreening:
      screeningRequest.isLoading ||
      (!storedProgress && (progressRequest.isLoading || progressCreation.isLoading)),
    isRevalidating: screeningRequest.isRevalidating || progressRequest.isRevalidating,
    error:
      screeningRequest.error ??
      (isProgressMissing ? progressCreation.error : progressRequest.error),
    revalidateScreening,
  };
}
