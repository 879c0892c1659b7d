import type {Action} from '@reduxjs/toolkit';
import {buffers, type Channel} from 'redux-saga';
import {
  type ActionPattern,
  actionChannel,
  call,
  delay,
  fork,
  race,
  select,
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
import type {LastPlayed, UserQueueEntry} from './queues/types';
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

/** Whatever its outcome, a join may have counted, and only a push would tell. */
const JOIN_RESULT_ACTIONS = [joinQueue, joinQueuesByEntity].flatMap(({success, failure}) => [
  success.type,
  failure.type,
]);

/**
 * An aborted match may no longer stand in the list. A new date stands only there, and so may whether
 * the player plays.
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
 * Whether the player waits for a match, as far as the lists tell. Their place may be gone from the
 * queues some seconds before the match stands in the other list: that is `maybeMatched`, until one more
 * answer says that there is none.
 */
type WaitingStatus = 'idle' | 'waiting' | 'maybeMatched';

const STATUS_AFTER_RESPONSE: Record<WaitingStatus, WaitingStatus> = {
  idle: 'idle',
  waiting: 'maybeMatched',
  maybeMatched: 'idle',
};

/** A place that can't be left may be gone, and a hub that the player is out of may still hold one. */
const QUEUE_CHANGE_ACTIONS = [leaveQueue.failure.type, userQueueUnsubscribed.dataActionType];

const selectIsWaitingForMatch = (state: RootState): boolean =>
  Boolean(
    selectCurrentUserQueue(state, {userId: selectCurrentUserId(state)})?.players?.length ||
      selectCurrentUserCheckin(state),
  );

const selectQueuesRequest = createSelectRequestByArgs(getUserQueues);

/** A match that was found before this answer stands in no list that was asked for earlier. */
const selectIsLoadingQueues = (state: RootState): boolean => {
  const userId = selectCurrentUserId(state);
  return Boolean(userId && selectQueuesRequest(state, {userId})?.status === RequestStatus.Loading);
};

const isInForeground = (): boolean => appState.current() !== 'background';

/**
 * Ends when it is time to ask again, and gives how the player stands by then. What goes on may change
 * meanwhile, so it looks each second.
 */
export function* waitForNextPoll(failureCount: number, initialStatus: WaitingStatus): Generator {
  const random = Math.random();
  let status = initialStatus;
  let waitedMs = 0;
  while (true) {
    const state = (yield select()) as RootState;
    if (selectIsWaitingForMatch(state) || (!failureCount && selectIsLoadingQueues(state)))
      status = 'waiting';
    const conditions = {
      isWaitingForMatch: status !== 'idle',
      isInLiveMatch: Boolean(selectCurrentUserLiveMatch(state)),
      isInForeground: isInForeground(),
      isOnline: selectIsOnline(state),
      isRealtimeConnected: isRealtimeConnected(),
      failureCount,
    };
    const remainingMs = Math.round(getPollDelay(conditions, random)) - waitedMs;
    if (remainingMs <= 0) return status;
    const stepMs = Math.min(remainingMs, CHECK_INTERVAL_MS);
    yield delay(stepMs);
    waitedMs += stepMs;
  }
}

/**
 * Loads one of the user's lists now, after every gap, every join and what else changes it unseen, and
 * at the pace that `getPollDelay` sets. Each list goes by itself, so that one that hangs holds up no
 * other.
 */
function* pollList<R>(
  getList: RequestThunk<{userId: string; timeout?: number}, R>,
  userId: string,
  changePattern: ActionPattern,
  getTimeout?: typeof getUrgentTimeout,
): Generator {
  // One that comes while the list is on its way has to be followed by another fetch.
  const triggerChannel = (yield actionChannel(
    [...RESUME_ACTIONS, ...JOIN_RESULT_ACTIONS, changePattern] as ActionPattern,
    buffers.sliding(1),
  )) as Channel<Action>;
  let status: WaitingStatus = 'idle';
  let failureCount = 0;
  try {
    while (true) {
      if (yield select(selectIsWaitingForMatch)) status = 'waiting';
      const timeout: number | undefined =
        status === 'idle' ? undefined : getTimeout?.(failureCount);
      // The player may have asked for the list too, before it changed.
      const hasSucceeded = yield* fetchAndWait(
        getList,
        {userId, ...(timeout && {timeout})},
        REFETCH_AFTER_CHANGE,
      );
      failureCount = hasSucceeded ? 0 : failureCount + 1;
      if (hasSucceeded) status = STATUS_AFTER_RESPONSE[status];

      const {trigger, nextStatus} = (yield race({
        trigger: take(triggerChannel),
        nextStatus: call(waitForNextPoll, failureCount, status),
      })) as {trigger?: Action; nextStatus?: WaitingStatus};
      if (nextStatus) status = nextStatus;
      if (!trigger) continue;
      failureCount = 0;
      // What was missed may have come after the last answer.
      if (status === 'maybeMatched' || JOIN_RESULT_ACTIONS.includes(trigger.type))
        status = 'waiting';
    }
  } finally {
    triggerChannel.close();
  }
}

/** A connection that has silently died is found out here, long before its heartbeat would tell. */
export function* checkConnectionWhile(isNeeded: (state: RootState) => boolean): Generator {
  while (true) {
    yield delay(POLL_INTERVAL_MS);
    if ((yield select(isNeeded)) && isInForeground() && isRealtimeConnected())
      yield call(checkConnection);
  }
}

/** For how long the player's check-in should have been over. */
const selectCheckInOverdueMs = (state: RootState): number =>
  -(selectMatchCheckInRemainingTime(state, {matchId: selectCurrentUserCheckin(state)?.id}) ?? 0);

/**
 * The one push that tells of an end may be lost. So it is asked for some seconds after the time is up, and
 * if that doesn't help ever less often, for an hour.
 */
export function* refetchWhenOverdue(
  selectOverdueMs: (state: RootState) => number,
  refetch: () => Generator,
): Generator {
  let nextRefetchMs = POLL_INTERVAL_MS;
  while (true) {
    yield delay(CHECK_INTERVAL_MS);
    const overdueMs = (yield select(selectOverdueMs)) as number;
    if (overdueMs <= 0) nextRefetchMs = POLL_INTERVAL_MS;
    if (
      overdueMs >= nextRefetchMs &&
      overdueMs < IN_MILLISECONDS.ONE_HOUR &&
      isRealtimeConnected()
    ) {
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
 * The one push that shows a found match may be lost, too: its player is only out of the queue. So for who
 * hasn't left it, nor let a match go, the list is asked some seconds later, and once more.
 */
export function* refetchMatchesAfterQueueExit(userId: string): Generator {
  /** Who leaves one queue may still wait in another. */
  let leftQueueId = '';
  yield takeEvery(leaveQueue.success.type, ({meta}: SucceededAction<{id: string}>) => {
    leftQueueId = meta.request.args.id;
  });
  yield takeEvery(userQueueSubscribed.dataActionType, () => {
    leftQueueId = '';
  });
  function* refetchMatches({payload}: {payload: {entity: Partial<LastPlayed>}}): Generator {
    const {queueId, cooldown} = payload.entity;
    for (const failureCount of [0, 1]) {
      yield delay(POLL_INTERVAL_MS);
      if (queueId === leftQueueId || cooldown || (yield select(selectHasMatch))) return;
      yield* fetchAndWait(
        getUserMatches,
        {userId, timeout: getUrgentTimeout(failureCount)},
        REFETCH_AFTER_CHANGE,
      );
    }
  }
  yield takeLatest(userQueueUnsubscribed.dataActionType, isolateErrors(refetchMatches));
}

/** Deadlines follow the server's clock, and the phone's may have been set meanwhile. */
function* syncServerTime(): Generator {
  yield putThunk(getTime(undefined, {force: true}));
}

/** Keeps the user's matches and queues true, also when what is pushed doesn't arrive. */
export function* refreshMatchStateOnAppOpen(): Generator {
  const userId = (yield select(selectCurrentUserId)) as string | undefined;
  if (!userId) return;
  yield call(syncServerTime);
  yield takeEvery(RESUME_ACTIONS, syncServerTime);
  yield fork(syncCurrentUserMatches);
  yield fork(refetchMatchesAfterQueueExit, userId);
  // Only a store that closes ends one of these, and with it all.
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

/** An acceptance may have counted though its answer was lost, or come too late: the match tells. */
function* refetchMatchAfterFailedCheckIn({meta}: FailedAction<{matchId: string}>): Generator {
  yield putThunk(getMatch(meta.request.args, REFETCH_AFTER_CHANGE));
}

/** A place that has been left is gone, also where no push has told by then. */
function* refetchQueuesAfterLeaving({
  meta,
}: SucceededAction<{id: string; userId: string}>): Generator {
  const {id, userId} = meta.request.args;
  const queue = (yield select(selectCurrentUserQueue, {userId})) as UserQueueEntry | undefined;
  if (queue?.players?.some(({queueId}) => queueId === id))
    yield putThunk(getUserQueues({userId}, REFETCH_AFTER_CHANGE));
}

/** Follows whoever is signed in: the next session takes the place of the last, or ends it. */
export function* watchLoginAndWatchMatchState(): Generator {
  yield takeEvery(checkInMatch.failure.type, isolateErrors(refetchMatchAfterFailedCheckIn));
  yield takeEvery(leaveQueue.success.type, isolateErrors(refetchQueuesAfterLeaving));
  yield takeLatest(
    [FETCH_CURRENT_SESSION_SUCCESS, UNAUTH],
    restartOnError(refreshMatchStateOnAppOpen),
  );
}
