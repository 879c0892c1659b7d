import {useEffect} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppSelector} from '#/core/store/hooks';
import {
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {navigationRef} from '#/navigation/navigationService';
import {openCheckin} from '#/navigation/openMatch';
import {isRegistered} from '#/navigation/routes/registry';
import {selectIsAppNavigatorLoaded, selectIsCheckinModalVisible} from '#/navigation/slice';

/** These hold screens. One that opens is in front for a moment before its screen is there. */
const NAVIGATORS = ['App', 'MatchroomModal', 'Modal'];

function isInFront(routeName: 'MatchCheckin' | 'Matchroom', matchId: string): boolean {
  const {name, params} = navigationRef.getCurrentRoute() ?? {};
  return name === routeName && (params as {matchId?: string} | undefined)?.matchId === matchId;
}

/**
 * Opens the check-in until the player sees it: a link, or the end of another check-in, may take its
 * place at the very same moment.
 */
function askToAccept(matchId: string): () => void {
  const ask = () => {
    if (NAVIGATORS.includes(navigationRef.getCurrentRoute()?.name ?? '')) return;
    if (isInFront('MatchCheckin', matchId)) stop();
    else openCheckin({matchId});
  };
  const stop = navigationRef.addListener('state', ask);
  ask();
  return stop;
}

/**
 * Brings a found match before the player, whatever screen is open: when it is found, and again when
 * everybody has accepted it. It stands once in the app, however many bars there are, so that a
 * check-in that the player has closed stays closed.
 */
export function FoundMatchOpener() {
  const isReady = useAppSelector(selectIsAppNavigatorLoaded);
  const isAskedElsewhere = useAppSelector(selectIsCheckinModalVisible);
  const checkInId = useAppSelector(selectCurrentUserCheckin)?.id;
  const liveId = useAppSelector(selectCurrentUserLiveMatch)?.id;
  const previousCheckInId = usePrevious(checkInId);

  useEffect(() => {
    if (isReady && checkInId) return askToAccept(checkInId);
  }, [isReady, checkInId]);

  const acceptedId = !checkInId && liveId === previousCheckInId ? liveId : undefined;
  useEffect(() => {
    if (!acceptedId || isAskedElsewhere || !isRegistered('Matchroom')) return;
    // All that it would offer is the way to the room.
    if (!isInFront('Matchroom', acceptedId)) openCheckin({matchId: acceptedId});
  }, [acceptedId, isAskedElsewhere]);
  return null;
}
