import type {Action} from '@reduxjs/toolkit';
import {buffers} from 'redux-saga';
import {
  type ActionPattern,
  actionChannel,
  call,
  delay,
  fork,
  race,
  take,
  takeEvery,
  takeLatest,
} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {checkConnection, isRealtimeConnected} from '#/auth/realtime/edge';
import {FETCH_CURRENT_SESSION_SUCCESS} from '#/auth/session/actions';
import {subscribePrivateUserChannel} from '#/auth/session/worker';
import {selectIsOnline} from '#/core/device/connectivity';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {
  type FailedAction,
  REFETCH_AFTER_CHANGE,
  RequestStatus,
  type RequestThunk,
  type SucceededAction,
} from '#/core/requests/types';
import {UNAUTH} from '#/core/store/session';
import {getTime} from '#/core/time/serverTime';
import {IN_MILLISECONDS} from '#/core/time/units';
import {raceEffects, runEffect, select} from '#/core/workers/effects';
import {isolateErrors, restartOnError} from '#/core/workers/errorHandling';
import {fetchAndWait} from '#/core/workers/fetchAndWait';
import {putThunk} from '#/core/workers/putThunk';
import {appState} from '#/platform/appState';
import {getPollDelay, getUrgentTimeout, POLL_INTERVAL_MS} from './getPollDelay';
import {userMatchRescheduled} from './match/events';
import {checkInMatch, getMatch} from './match/requests';
import {selectMatchCheckInRemainingTime} from './match/selectors';
import {MatchState} from './match/types';
import {userQueueSubscribed, userQueueUnsubscribed} from './queues/events';
import {getUserQueues, joinQueue, joinQueuesByEntity, leaveQueue} from './queues/requests';
import type {QueueCooldown} from './queues/types';
import {selectCurrentUserQueue} from './queues/userQueueSelectors';
import {
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
  selectIsCurrentUserChoosing,
} from './userMatches/currentUserSelectors';
import {userMatchesUpdated} from './userMatches/events';
import {getUserMatches} from './userMatches/requests';
import type {UserMatch} from './userMatches/types';
import {syncCurrentUserMatches} from './userMatches/worker';

const CHECK_INTERVAL_MS = 1000;

/**
 * After these actions, the player's matches and queues are refetched. Even if the request to join a
 * queue failed, the player might be in the queue, and the event about this might be lost.
 */
const JOIN_RESULT_ACTIONS = [joinQueue, joinQueuesByEntity].flatMap(({success, failure}) => [
  success.type,
  failure.type,
]);

/**
 * Whether the player's list of matches must be refetched after an event. This is necessary if a
 * match was rescheduled or aborted, or if the event doesn't tell whether the player plays in the
 * match.
 */
const shouldRefetchMatches = ({
  type,
  payload,
}: Action & {payload?: {entity?: UserMatch}}): boolean =>
  type === userMatchRescheduled.dataActionType ||
  (type === userMatchesUpdated.dataActionType &&
    (payload?.entity?.state === MatchState.Aborted ||
      typeof payload?.entity?.playing !== 'boolean'));

/**
 * Whether the player is waiting for a match. When a match is found, the player is removed from the
 * queues some seconds before the match appears in the player's list. In the meantime, the status is
 * `maybeMatched`. If the next response contains no match either, the status becomes `idle`.
 */
type WaitingStatus = 'idle' | 'waiting' | 'maybeMatched';

const STATUS_AFTER_RESPONSE: Record<WaitingStatus, WaitingStatus> = {
  idle: 'idle',
  waiting: 'maybeMatched',
  maybeMatched: 'idle',
};

/**
 * Changes after which the stored queues might be wrong. If leaving fails, the player might already
 * be out of the queue. If an event removes the player from a queue, the player might still be in
 * another queue of the hub.
 */
const QUEUE_CHANGE_ACTIONS = [leaveQueue.failure.type, userQueueUnsubscribed.dataActionType];

const selectIsWaitingForMatch = (state: RootState): boolean =>
  Boolean(
    selectCurrentUserQueue(state, {userId: selectCurrentUserId(state)})?.players?.length ||
      selectCurrentUserCheckin(state),
  );

const selectQueuesRequest = createSelectRequestByArgs(getUserQueues);

/**
 * Whether the player might already be in a queue, because the queues are being loaded for the first
 * time or after the player has joined a queue. The app must then poll as often as if the player were
 * waiting for a match. The regular polls of an idle player don't count. Otherwise, these polls would
 * cause many more while the services are slow.
 */
const selectMayBeInQueue = (state: RootState, status: WaitingStatus): boolean => {
  const userId = selectCurrentUserId(state);
  const request = userId ? selectQueuesRequest(state, {userId}) : undefined;
  return request?.status === RequestStatus.Loading && (status !== 'idle' || !request.result);
};

const isInForeground = (): boolean => appState.current() !== 'background';

/**
 * Waits until the next poll is due, and returns the player's status at that time. Every second,
 * recalculates when the poll is due, because the player might have joined a queue or gone offline.
 */
export function* waitForNextPoll(
  failureCount: number,
  initialStatus: WaitingStatus,
): Generator<unknown, WaitingStatus> {
  const random = Math.random();
  let status = initialStatus;
  let waitedMs = 0;
  while (true) {
    const state = yield* select(state => state);
    const isConnected = isRealtimeConnected();
    // During an outage, the queues are loading most of the time. Don't count this as waiting,
    // otherwise all phones would retry at short intervals. While events arrive, don't count it
    // either, because the phone would then poll at once when the realtime service fails later.
    const mayBeInQueue = failureCount === 0 && !isConnected && selectMayBeInQueue(state, status);
    if (selectIsWaitingForMatch(state) || mayBeInQueue) status = 'waiting';
    const conditions = {
      isWaitingForMatch: status !== 'idle',
      isInLiveMatch: Boolean(selectCurrentUserLiveMatch(state)),
      isInForeground: isInForeground(),
      isOnline: selectIsOnline(state),
      isRealtimeConnected: isConnected,
      failureCount,
    };
    const remainingMs = Math.round(getPollDelay(conditions, random)) - waitedMs;
    if (remainingMs <= 0) return status;
    const stepMs = Math.min(remainingMs, CHECK_INTERVAL_MS);
    yield delay(stepMs);
    // Don't count the time in which no poll was needed. Otherwise, all phones would poll at the same
    // moment when the realtime service fails. Only players who wait for a match must poll at once.
    const isPollNeeded = remainingMs < Number.POSITIVE_INFINITY;
    if (isPollNeeded || status !== 'idle') waitedMs += stepMs;
  }
}

/**
 * Returns the player's status after an action that triggers a refetch, such as joining a queue.
 * Resets `maybeMatched` to `waiting`. Otherwise, this early refetch could change the status to
 * `idle`, although the match might appear in the list a few seconds later.
 */
const getStatusAfterTrigger = (status: WaitingStatus, {type}: Action): WaitingStatus =>
  status === 'maybeMatched' || JOIN_RESULT_ACTIONS.includes(type) ? 'waiting' : status;

/**
 * Keeps the user's list of matches or queues up to date. Fetches the list at the start, after a
 * disconnection, after a change such as joining a queue, and as often as `getPollDelay` requires.
 * Each list has its own worker, so that a hanging request doesn't delay the other list.
 */
function* pollList<R>(
  getList: RequestThunk<{userId: string; timeout?: number}, R>,
  userId: string,
  changePattern: ActionPattern,
  getTimeout?: typeof getUrgentTimeout,
): Generator {
  // Buffer an action that arrives during a request, because the response might be outdated and the
  // list must be fetched again.
  const triggerChannel = yield* runEffect(
    actionChannel(
      [...RESUME_ACTIONS, ...JOIN_RESULT_ACTIONS, changePattern] as ActionPattern,
      buffers.sliding(1),
    ),
  );
  let status: WaitingStatus = 'idle';
  let failureCount = 0;
  try {
    while (true) {
      if (yield* select(selectIsWaitingForMatch)) status = 'waiting';
      const timeout: number | undefined =
        status === 'idle' ? undefined : getTimeout?.(failureCount);
      // Don't reuse a request in flight, because it might have started before the change that
      // triggered this refetch.
      const hasSucceeded = yield* fetchAndWait(
        getList,
        {userId, ...(timeout && {timeout})},
        REFETCH_AFTER_CHANGE,
      );
      if (hasSucceeded) {
        failureCount = 0;
        status = STATUS_AFTER_RESPONSE[status];
      } else {
        failureCount += 1;
      }

      const next: {trigger?: Action; statusAtNextPoll?: WaitingStatus} = yield* raceEffects({
        trigger: take(triggerChannel),
        statusAtNextPoll: call(waitForNextPoll, failureCount, status),
      });
      if (next.trigger) {
        failureCount = 0;
        status = getStatusAfterTrigger(status, next.trigger);
      } else {
        status = next.statusAtNextPoll ?? status;
      }
    }
  } finally {
    triggerChannel.close();
  }
}

/**
 * Checks the realtime connection every few seconds while `isNeeded` returns true. The connection's
 * regular heartbeat would take much longer to detect that the connection is dead.
 */
export function* checkConnectionWhile(isNeeded: (state: RootState) => boolean): Generator {
  while (true) {
    yield delay(POLL_INTERVAL_MS);
    if ((yield* select(isNeeded)) && isInForeground() && isRealtimeConnected())
      yield call(checkConnection);
  }
}

/**
 * Returns how much time has passed since the deadline of the player's check-in. Before the
 * deadline, the result is negative.
 */
const selectCheckInOverdueMs = (state: RootState): number =>
  -(selectMatchCheckInRemainingTime(state, {matchId: selectCurrentUserCheckin(state)?.id}) ?? 0);

/**
 * Refetches if the stored data hasn't changed 5 seconds after a deadline, such as the end of a
 * check-in. The event about the change might be lost. Retries at increasing intervals for up to an
 * hour.
 */
export function* refetchWhenOverdue(
  selectOverdueMs: (state: RootState) => number,
  refetch: () => Generator,
): Generator {
  let nextRefetchMs = POLL_INTERVAL_MS;
  while (true) {
    yield delay(CHECK_INTERVAL_MS);
    const overdueMs = yield* select(selectOverdueMs);
    if (overdueMs <= 0) nextRefetchMs = POLL_INTERVAL_MS;
    const isRefetchDue = overdueMs >= nextRefetchMs && overdueMs < IN_MILLISECONDS.ONE_HOUR;
    if (isRefetchDue && isRealtimeConnected()) {
      nextRefetchMs = 2 * overdueMs;
      yield* refetch();
    }
  }
}

export const refetchOverdueCheckIns = (userId: string): Generator =>
  refetchWhenOverdue(selectCheckInOverdueMs, () =>
    fetchAndWait(getUserMatches, {userId}, REFETCH_AFTER_CHANGE),
  );

const selectHasMatch = (state: RootState): boolean =>
  Boolean(selectCurrentUserCheckin(state) || selectCurrentUserLiveMatch(state));

/**
 * Refetches the matches 5 and 10 seconds after the player was removed from a queue, because the
 * event about the found match might be lost. This isn't needed if the player chose to leave the
 * queue, or if there is a cooldown because the player missed a check-in.
 */
export function* refetchMatchesAfterQueueExit(userId: string): Generator {
  /** The queue that the player chose to leave. Removals from other queues need a refetch. */
  let leftQueueId = '';
  yield takeEvery(leaveQueue.success.type, ({meta}: SucceededAction<{id: string}>) => {
    leftQueueId = meta.request.args.id;
  });
  yield takeEvery(userQueueSubscribed.dataActionType, () => {
    leftQueueId = '';
  });
  function* refetchMatches({payload}: {payload: {entity: Partial<QueueCooldown>}}): Generator {
    const {queueId, cooldown} = payload.entity;
    for (const failureCount of [0, 1]) {
      yield delay(POLL_INTERVAL_MS);
      if (queueId === leftQueueId || cooldown || (yield* select(selectHasMatch))) return;
      yield* fetchAndWait(
        getUserMatches,
        {userId, timeout: getUrgentTimeout(failureCount)},
        REFETCH_AFTER_CHANGE,
      );
    }
  }
  yield takeLatest(userQueueUnsubscribed.dataActionType, isolateErrors(refetchMatches));
}

/**
 * Compares the phone's clock with the server's again. Otherwise, countdowns would be wrong after
 * the user has changed the phone's clock.
 */
function* syncServerTime(): Generator {
  yield putThunk(getTime(undefined, {force: true}));
}

/** Keeps the user's matches and queues up to date, even if events are lost. */
export function* refreshMatchStateOnAppOpen(): Generator {
  const userId = yield* select(selectCurrentUserId);
  if (!userId) return;
  yield call(syncServerTime);
  yield takeEvery(RESUME_ACTIONS, syncServerTime);
  yield fork(syncCurrentUserMatches);
  yield fork(refetchMatchesAfterQueueExit, userId);
  // When the store is closed, one of these workers ends, and `race` cancels the others.
  yield race([
    call(subscribePrivateUserChannel, userId),
    call(() => pollList(getUserMatches, userId, shouldRefetchMatches, getUrgentTimeout)),
    call(() => pollList(getUserQueues, userId, QUEUE_CHANGE_ACTIONS)),
    call(refetchOverdueCheckIns, userId),
    call(
      checkConnectionWhile,
      state => selectIsWaitingForMatch(state) || selectIsCurrentUserChoosing(state),
    ),
  ]);
}

/** Refetches the match, because the acceptance might have succeeded although its request failed. */
function* refetchMatchAfterFailedCheckIn({meta}: FailedAction<{matchId: string}>): Generator {
  yield putThunk(getMatch(meta.request.args, REFETCH_AFTER_CHANGE));
}

/** Refetches the player's queues if the store still contains the queue that the player has left. */
function* refetchQueuesAfterLeaving({
  meta,
}: SucceededAction<{id: string; userId: string}>): Generator {
  const {id, userId} = meta.request.args;
  const queue = yield* select(selectCurrentUserQueue, {userId});
  if (queue?.players?.some(({queueId}) => queueId === id))
    yield putThunk(getUserQueues({userId}, REFETCH_AFTER_CHANGE));
}

/** Restarts `refreshMatchStateOnAppOpen` for each new session, and stops it after a sign-out. */
export function* watchLoginAndWatchMatchState(): Generator {
  yield takeEvery(checkInMatch.failure.type, isolateErrors(refetchMatchAfterFailedCheckIn));
  yield takeEvery(leaveQueue.success.type, isolateErrors(refetchQueuesAfterLeaving));
  yield takeLatest(
    [FETCH_CURRENT_SESSION_SUCCESS, UNAUTH],
    restartOnError(refreshMatchStateOnAppOpen),
  );
}
