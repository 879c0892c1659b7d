import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useGapEnd} from '#/core/device/useGapEnd';
import {need} from '#/core/requests/requestArgsHooks';
import type {RequestOptions} from '#/core/requests/types';
import {isNone} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {selectScreeningId} from '../championship/selectors';
import type {ByChampionship} from '../championship/types';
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
export function useJoinScreening({championshipId}: ByChampionship) {
  const userId = useAppSelector(selectCurrentUserId);
  const screeningId = useAppSelector(state => selectScreeningId(state, {championshipId}));
  const held = useAppSelector(state =>
    selectChampionshipScreeningUserProgress(state, {screeningId}),
  );
  const ids = () => ({screeningId: need(screeningId), userId: need(userId)});
  const screening = useGetChampionshipScreening(() => ({screening_id: ids().screeningId}));
  const progress = useGetUserScreeningProgressRequest(ids);
  const creation = useCreateUserScreeningProgress();
  const verification = useRefreshUserScreeningProgress();

  // Whoever has left has revoked all agreements, and begins anew after joining again.
  const entryId = useAppSelector(
    state => selectChampionshipSubscriptionByUserId(state, {championshipId, userId})?.id,
  );
  const hasEntered = useRef(false);
  const readAgain = useEffectEvent(() => progress.revalidate({anew: true}));
  useEffect(() => {
    if (hasEntered.current) readAgain();
    else hasEntered.current = entryId !== undefined;
  }, [entryId]);

  // Each follows one answer of the read, so neither goes on by itself when it fails.
  const hasNotBegun = !held && isNone(progress.error);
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
  useGapEnd(() => {
    screening.revalidate({force: true, quiet: true});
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
