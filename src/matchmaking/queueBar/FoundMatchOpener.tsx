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

/** These hold screens. One that opens is in front for a moment before its screen is there. */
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

/** Two questions that both insisted would take each other's place for ever. */
let latestCheckinNumber = 0;

/**
 * Opens the check-in until the player sees it: a link, or the end of another check-in, may take its
 * place at the very same moment.
 */
function openCheckinUntilVisible(checkinParams: CheckinParams): () => void {
  const checkinNumber = ++latestCheckinNumber;
  const openOrStop = () => {
    if (NAVIGATOR_ROUTES.includes(navigationRef.getCurrentRoute()?.name ?? '')) return;
    if (checkinNumber !== latestCheckinNumber || isCurrentScreen('MatchCheckin', checkinParams))
      unsubscribe();
    else openCheckin(checkinParams);
  };
  const unsubscribe = navigationRef.addListener('state', openOrStop);
  openOrStop();
  return unsubscribe;
}

/**
 * Brings a found match or team before the player, whatever screen is open: when it is found, and again when
 * everybody has accepted it. It stands once in the app, however many bars there are, so that a
 * check-in that the player has closed stays closed.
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

  // Of two teams that are proposed at once the newer comes first, and the other after it.
  const {id: proposalId, championshipId} = useAppSelector(selectUnansweredProposal) ?? {};
  useEffect(() => {
    if (isReady && proposalId) return openCheckinUntilVisible({championshipId});
  }, [isReady, proposalId, championshipId]);

  const isAccepted =
    !checkInId && liveMatch?.id === previousCheckInId && liveMatch?.state !== MatchState.Aborted;
  const acceptedId = isAccepted ? liveMatch?.id : undefined;
  useEffect(() => {
    if (!acceptedId || isCheckinModalVisible) return;
    // All that it would offer is the way to the room.
    if (!isCurrentScreen('Matchroom', {matchId: acceptedId})) openCheckin({matchId: acceptedId});
  }, [acceptedId, isCheckinModalVisible]);
  return null;
}
