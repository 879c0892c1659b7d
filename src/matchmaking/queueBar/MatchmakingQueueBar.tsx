import {useEffect} from 'react';
import Animated from 'react-native-reanimated';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {CheckinMatchStatusBar} from '#/matchmaking/bars/CheckinMatchStatusBar';
import {MatchmakingStatusBar} from '#/matchmaking/bars/MatchmakingStatusBar';
import {OngoingMatchStatusBar} from '#/matchmaking/bars/OngoingMatchStatusBar';
import {QueueCheckinStatusBar} from '#/matchmaking/bars/QueueCheckinStatusBar';
import {useLeaveQueue} from '#/matchmaking/data/queues/hooks';
import {selectCurrentUserQueue} from '#/matchmaking/data/queues/userQueueSelectors';
import {
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {BAR_HEIGHT} from '#/navigation/measures';
import {openCheckin, openMatchroom} from '#/navigation/openMatch';
import {isTabRoot} from '#/navigation/routes/routeTable';
import {useFocusedRouteName} from '#/navigation/useFocusedRouteName';
import {selectMostUrgentProposal} from '#/tournaments/data/joinQueue/selectors';
import {useTabBar} from '#/ui/tabs/TabBarProvider';
import {useQueuebar} from './context';
import {QueuebarTabBarChecker} from './QueuebarTabBarChecker';
import {useGlide} from './useGlide';

/** These screens say all that the bar could. */
const ROUTES_WITHOUT_BAR: readonly (string | undefined)[] = ['Matchroom', 'MatchCheckin'];

/** The most urgent of what goes on for the player; nothing when nothing does. */
function useMostUrgentBar() {
  const userId = useAppSelector(selectCurrentUserId);
  const proposedIn = useAppSelector(selectMostUrgentProposal)?.championshipId;
  const checkIn = useAppSelector(selectCurrentUserCheckin);
  const live = useAppSelector(selectCurrentUserLiveMatch);
  const queue = useAppSelector(state => selectCurrentUserQueue(state, {userId})?.players?.at(-1));
  const {dispatchRequest: leave} = useLeaveQueue();

  if (proposedIn) return <QueueCheckinStatusBar key={proposedIn} championshipId={proposedIn} />;
  if (checkIn) {
    return <CheckinMatchStatusBar match={checkIn} onPress={matchId => openCheckin({matchId})} />;
  }
  if (live) return <OngoingMatchStatusBar match={live} onPress={openMatchroom} />;
  if (!queue || !userId) return undefined;
  return (
    <MatchmakingStatusBar queue={queue} onLeaveQueue={() => leave({id: queue.queueId, userId})} />
  );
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

  const isWanted = bar !== undefined && !ROUTES_WITHOUT_BAR.includes(routeName);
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
