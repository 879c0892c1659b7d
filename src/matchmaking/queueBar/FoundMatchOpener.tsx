import {useEffect, useEffectEvent, useRef} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppSelector} from '#/core/store/hooks';
import {MatchState} from '#/matchmaking/data/match/types';
import {
  findMostUrgentMatch,
  makeSelectCurrentUserLiveUserMatches,
  selectMatchesInCheckIn,
  selectUnacceptedMatch,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {navigationRef} from '#/navigation/navigationService';
import {openCheckin} from '#/navigation/openMatch';
import type {RouteParams} from '#/navigation/routes/params';
import {selectIsAppNavigatorLoaded, selectIsCheckinModalVisible} from '#/navigation/slice';
import {useFocusedCheckinId, useFocusedMatchId} from '#/navigation/useFocusedRouteName';
import {selectUnansweredProposal} from '#/tournaments/data/joinQueue/selectors';

/** These navigators are the current route for a moment, until their first screen has opened. */
const NAVIGATOR_ROUTES = ['App', 'MatchroomModal', 'Modal'];

const selectLiveMatches = makeSelectCurrentUserLiveUserMatches();

type CheckinParams = RouteParams['MatchCheckin'];

function isCheckinVisible(expectedParams: CheckinParams): boolean {
  const {name, params} = navigationRef.getCurrentRoute() ?? {};
  const {matchId, championshipId} = (params ?? {}) as CheckinParams;
  return (
    name === 'MatchCheckin' &&
    matchId === expectedParams.matchId &&
    championshipId === expectedParams.championshipId
  );
}

/**
 * Opens the check-in, and reopens it if another screen replaces it before it is visible. For
 * example, a link can open another screen. Returns a function that stops the reopening.
 */
function openCheckinUntilVisible(checkinParams: CheckinParams): () => void {
  const openOrStop = () => {
    const isNavigatorOpening = NAVIGATOR_ROUTES.includes(
      navigationRef.getCurrentRoute()?.name ?? '',
    );
    if (isNavigatorOpening) return;
    if (isCheckinVisible(checkinParams)) unsubscribe();
    else openCheckin({...checkinParams, hasOpenedItself: true});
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
  const matchId = useAppSelector(selectUnacceptedMatch)?.id;
  const previousMatchId = usePrevious(matchId);
  const {id: proposalId, championshipId} = useAppSelector(selectUnansweredProposal) ?? {};

  // If a match and a team have to be accepted, the newer one is shown first. After the player has
  // accepted it, or when it has ended, the other one is shown, even if the player has closed it
  // before.
  const isNewMatch = useEffectEvent(() => matchId !== previousMatchId);
  useEffect(() => {
    if (!isReady) return;
    if (matchId && (!proposalId || isNewMatch())) return openCheckinUntilVisible({matchId});
    if (proposalId) return openCheckinUntilVisible({championshipId});
  }, [isReady, matchId, proposalId, championshipId]);

  const matchesInCheckIn = useAppSelector(selectMatchesInCheckIn);
  const liveMatches = useAppSelector(selectLiveMatches);
  /** The IDs of matches that were in check-in and whose start hasn't been shown yet. */
  const awaitedMatchIds = useRef(new Set<string>());
  const hasToAccept = Boolean(matchId || proposalId);
  const focusedRoomMatchId = useFocusedMatchId();
  // When a check-in closes, the effect runs again, because a match might have started behind it.
  const focusedCheckinId = useFocusedCheckinId();
  const previousCheckinId = useRef<string>(undefined);
  useEffect(() => {
    // The match's own check-in also shows that the match has started. Don't open that check-in again
    // after the player has closed it.
    const closedCheckinId = focusedCheckinId ? undefined : previousCheckinId.current;
    previousCheckinId.current = focusedCheckinId;
    if (closedCheckinId) awaitedMatchIds.current.delete(closedCheckinId);
    for (const {id} of matchesInCheckIn ?? []) awaitedMatchIds.current.add(id);
    // In the match room, the check-in isn't needed, because it would only offer to open that room.
    if (focusedRoomMatchId) awaitedMatchIds.current.delete(focusedRoomMatchId);
    if (!isReady || isCheckinModalVisible) return;
    // Don't replace an open or opening check-in that the player still has to accept.
    const currentRoute = navigationRef.getCurrentRoute()?.name ?? '';
    if (hasToAccept && ['MatchCheckin', 'MatchroomModal', 'Modal'].includes(currentRoute)) return;
    const startedMatches = liveMatches?.filter(({id}) => awaitedMatchIds.current.has(id)) ?? [];
    for (const {id} of startedMatches) awaitedMatchIds.current.delete(id);
    const {id: startedId, state} = findMostUrgentMatch(startedMatches) ?? {};
    if (startedId && state !== MatchState.Aborted)
      return openCheckinUntilVisible({matchId: startedId});
  }, [
    isReady,
    matchesInCheckIn,
    liveMatches,
    hasToAccept,
    focusedRoomMatchId,
    focusedCheckinId,
    isCheckinModalVisible,
  ]);
  return null;
}
