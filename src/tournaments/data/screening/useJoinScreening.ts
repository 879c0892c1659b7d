import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useOnResume} from '#/core/device/useOnResume';
import {requireArg} from '#/core/requests/requestArgsHooks';
import type {RequestOptions} from '#/core/requests/types';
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

/** Keeps a tournament's screening and the user's way through it loaded, and begins that way. */
export function useJoinScreening({championshipId}: WithChampionshipId) {
  const userId = useAppSelector(selectCurrentUserId);
  const screeningId = useAppSelector(state => selectScreeningId(state, {championshipId}));
  const storedProgress = useAppSelector(state =>
    selectChampionshipScreeningUserProgress(state, {screeningId}),
  );
  const getRequestArgs = () => ({screeningId: requireArg(screeningId), userId: requireArg(userId)});
  const screeningRequest = useGetChampionshipScreening(() => ({
    screening_id: getRequestArgs().screeningId,
  }));
  const progressRequest = useGetUserScreeningProgressRequest(getRequestArgs);
  const progressCreation = useCreateUserScreeningProgress();
  const progressRefresh = useRefreshUserScreeningProgress();

  // Whoever has left has revoked all agreements, and begins anew after joining again.
  const subscriptionId = useAppSelector(
    state => selectChampionshipSubscriptionByUserId(state, {championshipId, userId})?.id,
  );
  const hasJoined = useRef(false);
  const refetchProgress = useEffectEvent(() => progressRequest.revalidate({forceNew: true}));
  useEffect(() => {
    if (hasJoined.current) refetchProgress();
    else hasJoined.current = subscriptionId !== undefined;
  }, [subscriptionId]);

  // Each follows one answer of the read, so neither goes on by itself when it fails.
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
  // Two of the three kinds of step are finished outside the app.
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
