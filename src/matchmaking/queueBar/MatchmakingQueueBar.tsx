import {useEffect} from 'react';
import Animated from 'react-native-reanimated';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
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
import {BAR_HEIGHT} from '#/navigation/barHeights';
import {goToMatchroom, openCheckin} from '#/navigation/openMatch';
import {isTabRoot} from '#/navigation/routes/routeTable';
import {useFocusedMatchId, useFocusedRouteName} from '#/navigation/useFocusedRouteName';
import {
  hasAcceptedProposal,
  selectMostUrgentProposal,
} from '#/tournaments/data/joinQueue/selectors';
import {useTabBar} from '#/ui/tabs/TabBarProvider';
import {useQueuebar} from './QueuebarContext';
import {QueuebarTabBarChecker} from './QueuebarTabBarChecker';
import {useAnimatedLengthStyle} from './useAnimatedLengthStyle';

/**
 * Returns the status bar for the player's most urgent match or queue, if there is one. The room of
 * a match already shows its state, so the bar shows another match there. Only a match that the
 * player has to accept is also shown in its own room, because the room has no button for that.
 */
function useMostUrgentStatusBar() {
  const userId = useAppSelector(selectCurrentUserId);
  const focusedRoomMatchId = useFocusedMatchId();
  const proposal = useAppSelector(selectMostUrgentProposal);
  const checkIn = useAppSelector(state => selectCurrentUserCheckin(state, focusedRoomMatchId));
  const hasToAccept = useAppSelector(
    state => checkIn !== undefined && !selectMatchCheckedIn(state, {matchId: checkIn.id}),
  );
  const liveMatch = useAppSelector(state => selectCurrentUserLiveMatch(state, focusedRoomMatchId));
  const hasMatch = useAppSelector(
    state => (selectCurrentUserCheckin(state) ?? selectCurrentUserLiveMatch(state)) !== undefined,
  );
  const queue = useAppSelector(state => selectCurrentUserQueue(state, {userId})?.players?.at(-1));
  const {leaveQueues} = useLeaveHubQueues(queue?.entityId);

  // If the player has already accepted the proposed team, only other players have to do something.
  const isMatchMoreUrgent =
    (hasToAccept || liveMatch) && proposal && hasAcceptedProposal(proposal, userId);
  if (proposal && !isMatchMoreUrgent) {
    const {championshipId} = proposal;
    return <QueueCheckinStatusBar key={championshipId} championshipId={championshipId} />;
  }
  if (checkIn) {
    return (
      <CheckinMatchStatusBar
        key={checkIn.id}
        match={checkIn}
        onPress={matchId => openCheckin({matchId})}
      />
    );
  }
  if (liveMatch) return <OngoingMatchStatusBar match={liveMatch} onPress={goToMatchroom} />;
  // In the room of the player's only match, the bar must not show a queue instead.
  if (hasMatch || !queue) return undefined;
  return <MatchmakingStatusBar key="queue" queue={queue} onLeaveQueue={leaveQueues} />;
}

/** The bar at the bottom of the app that shows the player's current queue, check-in or match. */
export function MatchmakingQueueBar() {
  const {isOpen, open: openQueueBar, close: closeQueueBar} = useQueuebar();
  const {setIsOpen: setIsTabBarOpen} = useTabBar();
  const routeName = useFocusedRouteName();
  const bar = useMostUrgentStatusBar();
  // Other players can replace the bar's button just before a press. For example, "Leave queue"
  // replaces "Accept" when somebody declines the match. A bar that appears also counts as a change,
  // because it covers other buttons. The bar of an ongoing match has no key, because it never has a
  // button.
  const buttonKey = bar?.key ?? 'none';
  const hasButtonJustChanged = useHasJustChanged(buttonKey) && buttonKey !== 'none';

  useEffect(() => {
    if (routeName) setIsTabBarOpen(isTabRoot(routeName));
  }, [routeName, setIsTabBarOpen]);

  const shouldShowBar = bar !== undefined && routeName !== 'MatchCheckin';
  useEffect(() => {
    if (shouldShowBar) openQueueBar();
    else closeQueueBar();
  }, [shouldShowBar, openQueueBar, closeQueueBar]);

  const height = useAnimatedLengthStyle('height', isOpen ? BAR_HEIGHT : 0, {
    duration: 150,
    easing: isOpen ? 'in' : 'out',
  });
  return (
    <QueuebarTabBarChecker>
      <Animated.View
        style={[{overflow: 'hidden'}, height]}
        // With "none", presses would reach the screen below the bar.
        pointerEvents={hasButtonJustChanged ? 'box-only' : 'auto'}
      >
        {isOpen && bar}
      </Animated.View>
    </QueuebarTabBarChecker>
  );
}
