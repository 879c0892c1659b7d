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
const NAVIGATORS = ['App', 'MatchroomModal', 'Modal'];

type Subject = RouteParams['MatchCheckin'];

function isInFront(routeName: 'MatchCheckin' | 'Matchroom', subject: Subject): boolean {
  const {name, params} = navigationRef.getCurrentRoute() ?? {};
  const {matchId, championshipId} = (params ?? {}) as Subject;
  return (
    name === routeName && matchId === subject.matchId && championshipId === subject.championshipId
  );
}

/** Two questions that both insisted would take each other's place for ever. */
let latestQuestion = 0;

/**
 * Opens the check-in until the player sees it: a link, or the end of another check-in, may take its
 * place at the very same moment.
 */
function askToAccept(subject: Subject): () => void {
  const turn = ++latestQuestion;
  const ask = () => {
    if (NAVIGATORS.includes(navigationRef.getCurrentRoute()?.name ?? '')) return;
    if (turn !== latestQuestion || isInFront('MatchCheckin', subject)) stop();
    else openCheckin(subject);
  };
  const stop = navigationRef.addListener('state', ask);
  ask();
  return stop;
}

/**
 * Brings a found match or team before the player, whatever screen is open: when it is found, and again when
 * everybody has accepted it. It stands once in the app, however many bars there are, so that a
 * check-in that the player has closed stays closed.
 */
export function FoundMatchOpener() {
  const isReady = useAppSelector(selectIsAppNavigatorLoaded);
  const isAskedElsewhere = useAppSelector(selectIsCheckinModalVisible);
  const checkInId = useAppSelector(selectCurrentUserCheckin)?.id;
  const live = useAppSelector(selectCurrentUserLiveMatch);
  const previousCheckInId = usePrevious(checkInId);

  useEffect(() => {
    if (isReady && checkInId) return askToAccept({matchId: checkInId});
  }, [isReady, checkInId]);

  // Of two teams that are proposed at once the newer comes first, and the other after it.
  const {id: proposalId, championshipId} = useAppSelector(selectUnansweredProposal) ?? {};
  useEffect(() => {
    if (isReady && proposalId) return askToAccept({championshipId});
  }, [isReady, proposalId, championshipId]);

  const isAccepted =
    !checkInId && live?.id === previousCheckInId && live?.state !== MatchState.Aborted;
  const acceptedId = isAccepted ? live?.id : undefined;
  useEffect(() => {
    if (!acceptedId || isAskedElsewhere) return;
    // All that it would offer is the way to the room.
    if (!isInFront('Matchroom', {matchId: acceptedId})) openCheckin({matchId: acceptedId});
  }, [acceptedId, isAskedElsewhere]);
  return null;
}
