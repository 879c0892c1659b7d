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
import {awaitsVerification} from './steps';

/** Keeps a tournament's screening and the user's way through it loaded, and begins that way. */
export function useJoinScreening({championshipId}: WithChampionshipId) {
  const userId = useAppSelector(selectCurrentUserId);
  const screeningId = useAppSelector(state => selectScreeningId(state, {championshipId}));
  const held = useAppSelector(state =>
    selectChampionshipScreeningUserProgress(state, {screeningId}),
  );
  const ids = () => ({screeningId: requireArg(screeningId), userId: requireArg(userId)});
  const screening = useGetChampionshipScreening(() => ({screening_id: ids().screeningId}));
  const progress = useGetUserScreeningProgressRequest(ids);
  const creation = useCreateUserScreeningProgress();
  const verification = useRefreshUserScreeningProgress();

  // Whoever has left has revoked all agreements, and begins anew after joining again.
  const entryId = useAppSelector(
    state => selectChampionshipSubscriptionByUserId(state, {championshipId, userId})?.id,
  );
  const hasEntered = useRef(false);
  const readAgain = useEffectEvent(() => progress.revalidate({forceNew: true}));
  useEffect(() => {
    if (hasEntered.current) readAgain();
    else hasEntered.current = entryId !== undefined;
  }, [entryId]);

  // Each follows one answer of the read, so neither goes on by itself when it fails.
  const hasNotBegun = !held && isMissingRecordError(progress.error);
  const begin = useEffectEvent(() => void creation.dispatchRequest(ids));
  useEffect(() => {
    if (hasNotBegun) begin();
  }, [hasNotBegun]);

  const isUnverified = awaitsVerification(held) && !progress.isLoading && !progress.isRevalidating;
  const verify = useEffectEvent(() => void verification.dispatchRequest(ids));
  useEffect(() => {
    if (isUnverified) verify();
  }, [isUnverified]);

  function revalidateScreening(options?: RequestOptions) {
    progress.revalidate(options);
    screening.revalidate(options);
  }
  // Two of the three kinds of step are finished outside the app.
  useOnResume(() => {
    screening.revalidate({force: true, isBackground: true});
    if (isUnverified) verify();
  }, useIsFocused());

  return {
    isLoadingScreening:
      screening.isLoading || (!held && (progress.isLoading || creation.isLoading)),
    isRevalidating: screening.isRevalidating || progress.isRevalidating,
    error: screening.error ?? (hasNotBegun ? creation.error : progress.error),
    revalidateScreening,
  };
}
