import {useEffect} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppSelector} from '#/core/store/hooks';
import {MatchState} from '#/matchmaking/data/match/types';
import {
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {navigationRef} from '#/navigation/navigationService';
import {openCheckin} from '#/navigation/openMatch';
import type {RouteParams} from '#/navigation/routes/params';
import {selectIsAppNavigatorLoaded, selectIsCheckinModalVisible} from '#/navigation/slice';
import {selectUnansweredProposal} from '#/tournaments/data/joinQueue/selectors';

/** These navigators are the current route for a moment, until their first screen has opened. */
const NAVIGATOR_ROUTES = ['App', 'MatchroomModal', 'Modal'];

type CheckinParams = RouteParams['MatchCheckin'];

function isCurrentScreen(
  routeName: 'MatchCheckin' | 'Matchroom',
  expectedParams: CheckinParams,
): boolean {
  const {name, params} = navigationRef.getCurrentRoute() ?? {};
  const {matchId, championshipId} = (params ?? {}) as CheckinParams;
  return (
    name === routeName &&
    matchId === expectedParams.matchId &&
    championshipId === expectedParams.championshipId
  );
}

/**
 * Each opened check-in gets a number. Only the latest check-in can reopen itself, otherwise two
 * check-ins could replace each other forever.
 */
let latestCheckinNumber = 0;

/**
 * Opens the check-in, and reopens it if another screen replaces it before it is visible. For
 * example, a link can open another screen. Returns a function that stops the reopening.
 */
function openCheckinUntilVisible(checkinParams: CheckinParams): () => void {
  const checkinNumber = ++latestCheckinNumber;
  const openOrStop = () => {
    const isNavigatorOpening = NAVIGATOR_ROUTES.includes(
      navigationRef.getCurrentRoute()?.name ?? '',
    );
    if (isNavigatorOpening) return;
    const hasNewerCheckin = checkinNumber !== latestCheckinNumber;
    if (hasNewerCheckin || isCurrentScreen('MatchCheckin', checkinParams)) unsubscribe();
    else openCheckin(checkinParams);
  };
  const unsubscribe = navigationRef.addListener('state', openOrStop);
  openOrStop();
  return unsubscribe;
}

/**
 * Opens the check-in above any screen when a match or team is found, and again when all players
 * have accepted the match. Must be mounted only once in the app, otherwise a check-in that the
 * player has closed would open again.
 */
export function FoundMatchOpener() {
  const isReady = useAppSelector(selectIsAppNavigatorLoaded);
  const isCheckinModalVisible = useAppSelector(selectIsCheckinModalVisible);
  const checkInId = useAppSelector(selectCurrentUserCheckin)?.id;
  const liveMatch = useAppSelector(selectCurrentUserLiveMatch);
  const previousCheckInId = usePrevious(checkInId);

  useEffect(() => {
    if (isReady && checkInId) return openCheckinUntilVisible({matchId: checkInId});
  }, [isReady, checkInId]);

  // If two teams are proposed at once, the newer one is shown first. After the player has accepted
  // it, the other one is shown.
  const {id: proposalId, championshipId} = useAppSelector(selectUnansweredProposal) ?? {};
  useEffect(() => {
    if (isReady && proposalId) return openCheckinUntilVisible({championshipId});
  }, [isReady, proposalId, championshipId]);

  const hasCheckInSucceeded =
    !checkInId && liveMatch?.id === previousCheckInId && liveMatch?.state !== MatchState.Aborted;
  const acceptedMatchId = hasCheckInSucceeded ? liveMatch?.id : undefined;
  useEffect(() => {
    if (!acceptedMatchId || isCheckinModalVisible) return;
    // In the match room, the check-in isn't needed, because it would only offer to open that room.
    if (!isCurrentScreen('Matchroom', {matchId: acceptedMatchId}))
      openCheckin({matchId: acceptedMatchId});
  }, [acceptedMatchId, isCheckinModalVisible]);
  return null;
}
