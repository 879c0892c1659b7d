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

const QUESTION = {
  title: 'ZELVAN',
  text: 'Are you enjoying the ZELVAN app?',
  no: 'No',
  yes: 'Yes',
  isNoAnAnswer: true,
};

const selectLiveMatches = makeSelectCurrentUserLiveUserMatches();

/** Nothing may lie over a match, nor over the button that accepts one. */
function selectIsFree(state: RootState): boolean {
  const userId = selectCurrentUserId(state);
  const isQueueing =
    selectCurrentUserQueue(state, {userId})?.players?.length || selectIsInJoinQueue(state);
  const isPlaying = selectLiveMatches(state)?.length || selectCurrentUserCheckin(state);
  return Boolean(userId) && !isQueueing && !isPlaying;
}

/**
 * Asks a player who has come back often whether the app is any good: who says no is asked why, who
 * says yes may rate it in the store, another day.
 */
export function RateAppProvider({children}: {children: ReactNode}) {
  const dispatch = useAppDispatch();
  const launches = useAppSelector(selectAppLaunchCount);
  const doesEnjoy = useAppSelector(selectIsUserEnjoyingApp);
  const hasRated = useAppSelector(selectIsUserRateApp);
  const isFree = useAppSelector(selectIsFree);
  const [hasJustAnswered, setHasJustAnswered] = useState(false);

  useEffect(() => {
    dispatch(setAppLaunched());
  }, [dispatch]);

  const ask = async () => {
    setHasJustAnswered(true);
    const answer = await showNativeConfirm(QUESTION);
    dispatch(setUserEnjoyApp(answer));
    if (!answer) await links.open(getSetting('__SURVEY_URL__'));
  };
  const rate = async () => {
    if (await storeReview.ask()) dispatch(setUserRateApp());
  };
  const proceed = useEffectEvent(() => {
    (doesEnjoy === undefined ? ask() : rate()).catch(logger.warn);
  });

  const isDue = launches > APP_LAUNCHES_FOR_REVIEW && doesEnjoy !== false && !hasRated;
  const isWaiting = isDue && isFree && !hasJustAnswered;
  useEffect(() => {
    if (!isWaiting) return undefined;
    const timer = setInterval(proceed, IN_MILLISECONDS.ONE_MINUTE);
    return () => clearInterval(timer);
  }, [isWaiting]);

  return children;
}
