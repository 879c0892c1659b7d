import {useEffect} from 'react';
import Animated from 'react-native-reanimated';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {CheckinMatchStatusBar} from '#/matchmaking/bars/CheckinMatchStatusBar';
import {MatchmakingStatusBar} from '#/matchmaking/bars/MatchmakingStatusBar';
import {OngoingMatchStatusBar} from '#/matchmaking/bars/OngoingMatchStatusBar';
import {QueueCheckinStatusBar} from '#/matchmaking/bars/QueueCheckinStatusBar';
import {selectMatchCheckedIn} from '#/matchmaking/data/match/selectors';
import {useLeaveHubQueues} from '#/matchmaking/data/queues/hooks';
import {selectCurrentUserQueue} from '#/matchmaking/data/queues/userQueueSelectors';
import {
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {BAR_HEIGHT} from '#/navigation/measures';
import {goToMatchroom, openCheckin} from '#/navigation/openMatch';
import {isTabRoot} from '#/navigation/routes/routeTable';
import {useFocusedRoom, useFocusedRouteName} from '#/navigation/useFocusedRouteName';
import {
  hasAcceptedProposal,
  selectMostUrgentProposal,
} from '#/tournaments/data/joinQueue/selectors';
import {useTabBar} from '#/ui/tabs/TabBarProvider';
import {useQueuebar} from './context';
import {QueuebarTabBarChecker} from './QueuebarTabBarChecker';
import {useGlide} from './useGlide';

/**
 * The most urgent of what goes on for the player; nothing when nothing does, or its room is open. The
 * room has no way to accept its match, so there the bar stays until the player has.
 */
function useMostUrgentBar() {
  const userId = useAppSelector(selectCurrentUserId);
  const room = useFocusedRoom();
  const proposal = useAppSelector(selectMostUrgentProposal);
  const checkIn = useAppSelector(selectCurrentUserCheckin);
  const isAsked = useAppSelector(
    state => checkIn !== undefined && !selectMatchCheckedIn(state, {matchId: checkIn.id}),
  );
  const live = useAppSelector(selectCurrentUserLiveMatch);
  const queue = useAppSelector(state => selectCurrentUserQueue(state, {userId})?.players?.at(-1));
  const {leave} = useLeaveHubQueues(queue?.entityId);

  if (proposal && !(isAsked && hasAcceptedProposal(proposal, userId))) {
    const {championshipId} = proposal;
    return <QueueCheckinStatusBar key={championshipId} championshipId={championshipId} />;
  }
  const match = checkIn ?? live;
  if (match && match.id === room && !isAsked) return undefined;
  if (checkIn) {
    return <CheckinMatchStatusBar match={checkIn} onPress={matchId => openCheckin({matchId})} />;
  }
  if (live) return <OngoingMatchStatusBar match={live} onPress={goToMatchroom} />;
  return queue && <MatchmakingStatusBar queue={queue} onLeaveQueue={leave} />;
}

/** Follows the player through the app, from the queue to the match. */
export function MatchmakingQueueBar() {
  const {isOpen, open, close} = useQueuebar();
  const {setIsOpen: setIsTabBarOpen} = useTabBar();
  const routeName = useFocusedRouteName();
  const bar = useMostUrgentBar();

  useEffect(() => {
    if (routeName) setIsTabBarOpen(isTabRoot(routeName));
  }, [routeName, setIsTabBarOpen]);

  const isWanted = bar !== undefined && routeName !== 'MatchCheckin';
  useEffect(() => {
    if (isWanted) open();
    else close();
  }, [isWanted, open, close]);

  const height = useGlide('height', isOpen ? BAR_HEIGHT : 0, {
    duration: 150,
    easing: isOpen ? 'in' : 'out',
  });
  return (
    <QueuebarTabBarChecker>
      <Animated.View style={[{overflow: 'hidden'}, height]}>{isOpen && bar}</Animated.View>
    </QueuebarTabBarChecker>
  );
}
