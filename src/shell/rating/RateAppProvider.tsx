import {type ReactNode, useEffect, useEffectEvent, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {IN_MILLISECONDS} from '#/core/time/units';
import {selectCurrentUserQueue} from '#/matchmaking/data/queues/userQueueSelectors';
import {
  makeSelectCurrentUserLiveUserMatches,
  selectCurrentUserCheckin,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {links} from '#/platform/links';
import {showNativeConfirm} from '#/platform/nativeAlert';
import {storeReview} from '#/platform/storeReview';
import {selectIsInJoinQueue} from '#/tournaments/data/joinQueue/selectors';
import {
  APP_LAUNCHES_FOR_REVIEW,
  selectAppLaunchCount,
  selectIsUserEnjoyingApp,
  selectIsUserRateApp,
  setAppLaunched,
  setUserEnjoyApp,
  setUserRateApp,
} from './slice';

const ENJOYMENT_QUESTION = {
  title: 'ZELVAN',
  text: 'Are you enjoying the ZELVAN app?',
  cancelLabel: 'No',
  confirmLabel: 'Yes',
  isAnswerRequired: true,
};

const selectLiveMatches = makeSelectCurrentUserLiveUserMatches();

/**
 * Returns false while the player is in a match or a queue, because a prompt could cover the button
 * that accepts a match.
 */
function selectCanShowPrompt(state: RootState): boolean {
  const userId = selectCurrentUserId(state);
  const isQueueing =
    selectCurrentUserQueue(state, {userId})?.players?.length || selectIsInJoinQueue(state);
  const isPlaying = selectLiveMatches(state)?.length || selectCurrentUserCheckin(state);
  return Boolean(userId) && !isQueueing && !isPlaying;
}

/**
 * Asks regular players whether they like the app. If not, a survey opens. If so, the app asks them
 * for a store review at a later launch.
 */
export function RateAppProvider({children}: {children: ReactNode}) {
  const dispatch = useAppDispatch();
  const launchCount = useAppSelector(selectAppLaunchCount);
  const isEnjoyingApp = useAppSelector(selectIsUserEnjoyingApp);
  const hasRated = useAppSelector(selectIsUserRateApp);
  const canShowPrompt = useAppSelector(selectCanShowPrompt);
  const [hasJustAnswered, setHasJustAnswered] = useState(false);

  useEffect(() => {
    dispatch(setAppLaunched());
  }, [dispatch]);

  const askForEnjoyment = async () => {
    setHasJustAnswered(true);
    const isEnjoying = await showNativeConfirm(ENJOYMENT_QUESTION);
    dispatch(setUserEnjoyApp(isEnjoying));
    if (!isEnjoying) await links.open(getSetting('__SURVEY_URL__'));
  };
  const askForReview = async () => {
    if (await storeReview.requestReview()) dispatch(setUserRateApp());
  };
  const showNextPrompt = useEffectEvent(() => {
    (isEnjoyingApp === undefined ? askForEnjoyment() : askForReview()).catch(logger.warn);
  });

  const isReviewDue = launchCount > APP_LAUNCHES_FOR_REVIEW && isEnjoyingApp !== false && !hasRated;
  const shouldPrompt = isReviewDue && canShowPrompt && !hasJustAnswered;
  useEffect(() => {
    if (!shouldPrompt) return undefined;
    // Show the first prompt after a minute. If the store can't show its review form, try again
    // every minute.
    const timer = setInterval(showNextPrompt, IN_MILLISECONDS.ONE_MINUTE);
    return () => clearInterval(timer);
  }, [shouldPrompt]);

  return children;
}
