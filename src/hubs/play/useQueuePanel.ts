import {useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
import {useHasTimePassed} from '#/core/hooks/useHasTimePassed';
import {getErrorMessage} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {toMilliseconds} from '#/core/time/serverOffset';
import {selectDeviceTime} from '#/core/time/serverTime';
import {useCheckinMatch} from '#/matchmaking/data/match/hooks';
import {selectMatchCheckedIn, selectMatchCheckInEnd} from '#/matchmaking/data/match/selectors';
import {useJoinQueuesByEntity, useLeaveHubQueues} from '#/matchmaking/data/queues/hooks';
import {PlayerType} from '#/matchmaking/data/queues/types';
import {
  makeSelectCurrentUserQueueCooldown,
  selectQueueingSince,
} from '#/matchmaking/data/queues/userQueueSelectors';
import {
  findMostUrgentMatch,
  makeSelectCurrentUserLiveUserMatchesByEntity,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {openMatchroom} from '#/navigation/openMatch';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {getHubQueuesArgs, useActiveQueue} from '../useActiveQueue';
import {getPanelState} from './getPanelState';

const selectCooldownEnd = makeSelectCurrentUserQueueCooldown();

/**
 * Returns the state and actions of a hub's queue panel. Joining or leaving a queue changes the
 * state only after the service has confirmed the change.
 */
export function useQueuePanel(hubId: string) {
  const {showFailure} = useResultToasts();
  const userId = useAppSelector(selectCurrentUserId);
  const queue = useActiveQueue(hubId);
  const queueId = queue?.id;

  const [selectLiveMatches] = useState(makeSelectCurrentUserLiveUserMatchesByEntity);
  const match = useAppSelector(state =>
    findMostUrgentMatch(selectLiveMatches(state, {entityId: hubId})),
  );
  const matchId = match?.id;
  const acceptEndTime = useAppSelector(state => selectMatchCheckInEnd(state, {matchId}));
  const insertedAt = useAppSelector(state => selectQueueingSince(state, {queueId}));
  const queuedSince = useAppSelector(state => selectDeviceTime(state, toMilliseconds(insertedAt)));
  const checkedIn = useAppSelector(state => selectMatchCheckedIn(state, {matchId}));
  const cooldownEnd = useAppSelector(state => {
    const end = toMilliseconds(selectCooldownEnd(state, {userId, queueId}));
    return end ? (selectDeviceTime(state, end) ?? end) : undefined;
  });
  const hasCooledDown = useHasTimePassed(cooldownEnd);
  const panelState = getPanelState({
    isOpen: queue?.open,
    matchState: match?.state,
    checkedIn,
    isQueueing: Boolean(insertedAt),
    isCoolingDown: cooldownEnd !== undefined && !hasCooledDown,
  });
  const joinRequest = useJoinQueuesByEntity();
  const leaveRequest = useLeaveHubQueues(hubId);
  const acceptRequest = useCheckinMatch();
  // Another player can change the button just before it is pressed. Don't pause after a disabled
  // "Play" button is enabled, because players wait for that moment.
  const isPlayButton = ['PLAY', 'QUEUE_COOLDOWN', 'QUEUE_CLOSED'].includes(panelState);
  // Also pause after a request. The button changes only with the event that follows, so the second
  // press of a double tap would send the request again. If the event comes first, the response must
  // not start another pause, because the player already sees the new button.
  const isSending =
    (isPlayButton && joinRequest.isLoading) ||
    (panelState === 'FINDING_MATCH' && leaveRequest.isLoading);
  const hasJustChanged = useHasJustChanged(`${isPlayButton ? 'PLAY' : panelState} ${isSending}`);

  function join() {
    if (!userId) return;
    const params = {
      leaderId: userId,
      playerId: userId,
      playerType: PlayerType.Solo,
      userIds: [userId],
    };
    joinRequest.dispatchAndWait({...getHubQueuesArgs(hubId), userId, params}).catch(error => {
      // Show only errors with a message from the service. After other errors, such as a lost
      // response, the player might still have joined the queue.
      const message = getErrorMessage(error, '');
      if (message) showFailure(message);
    });
  }
  const ignoreIfJustChanged = (onPress: () => void) => () => {
    if (!hasJustChanged) onPress();
  };
  return {
    state: panelState,
    hasJustChanged,
    queuedSince,
    acceptEndTime,
    isLeaving: leaveRequest.isLoading,
    isAccepting: acceptRequest.isLoading,
    join: ignoreIfJustChanged(join),
    leave: ignoreIfJustChanged(leaveRequest.leaveQueues),
    accept: ignoreIfJustChanged(() => {
      if (userId && matchId) acceptRequest.dispatchRequest({matchId, userId});
    }),
    openRoom: () => matchId && openMatchroom(matchId),
  };
}
