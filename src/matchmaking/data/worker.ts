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
import {putThunk} from '#/core/workers/putThunk';
import {read} from '#/core/workers/read';
import {appState} from '#/platform/appState';
import {userMatchRescheduled} from './match/events';
import {checkInMatch, getMatch} from './match/requests';
import {selectMatchCheckInRemainingTime} from './match/selectors';
import {MatchState} from './match/types';
import {ASK_EVERY_MS, choosePause, urgentTimeout} from './pace';
import {userQueueSubscribed, userQueueUnsubscribed} from './queues/events';
import {getUserQueues, joinQueue, joinQueuesByEntity, leaveQueue} from './queues/requests';
import type {LastPlayed, UserQueueEntry} from './queues/types';
import {selectCurrentUserQueue} from './queues/userQueueSelectors';
import {
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
  selectIsChoosing,
} from './userMatches/currentUserSelectors';
import {userMatchesUpdated} from './userMatches/events';
import {getUserMatches} from './userMatches/requests';
import type {UserMatch} from './userMatches/types';
import {keepOwnMatches} from './userMatches/worker';

const LOOK_EVERY_MS = 1000;

/** Whatever its outcome, a join may have counted, and only a push would tell. */
const JOINS = [joinQueue, joinQueuesByEntity].flatMap(({success, failure}) => [
  success.type,
  failure.type,
]);

/**
 * An aborted match may no longer stand in the list. A new date stands only there, and so may whether
 * the player plays.
 */
const changesMatches = ({type, payload}: Action & {payload?: {entity?: UserMatch}}): boolean =>
  type === userMatchRescheduled.dataActionType ||
  (type === userMatchesUpdated.dataActionType &&
    (payload?.entity?.state === MatchState.Aborted ||
      typeof payload?.entity?.playing !== 'boolean'));

/**
 * Whether the player waits for a match, as far as the lists tell. Their place may be gone from the
 * queues some seconds before the match stands in the other list: that is `between`, until one more
 * answer says that there is none.
 */
type Standing = 'free' | 'waiting' | 'between';

const AFTER_ANSWER: Record<Standing, Standing> = {
  free: 'free',
  waiting: 'between',
  between: 'free',
};

/** A place that can't be left may be gone, and a hub that the player is out of may still hold one. */
const QUEUE_CHANGES = [leaveQueue.failure.type, userQueueUnsubscribed.dataActionType];

const selectIsWaiting = (state: RootState): boolean =>
  Boolean(
    selectCurrentUserQueue(state, {userId: selectCurrentUserId(state)})?.players?.length ||
      selectCurrentUserCheckin(state),
  );

const findQueuesRecord = createSelectRequestByArgs(getUserQueues);

/** A match that was found before this answer stands in no list that was asked for earlier. */
const selectIsAskingForQueues = (state: RootState): boolean => {
  const userId = selectCurrentUserId(state);
  return Boolean(userId && findQueuesRecord(state, {userId})?.status === RequestStatus.Loading);
};

const isInFront = (): boolean => appState.current() !== 'background';

/**
 * Ends when it is time to ask again, and gives how the player stands by then. What goes on may change
 * meanwhile, so it looks each second.
 */
export function* waitForTurn(failures: number, standing: Standing): Generator {
  const luck = Math.random();
  let now = standing;
  let waited = 0;
  while (true) {
    const state = (yield select()) as RootState;
    if (selectIsWaiting(state) || (!failures && selectIsAskingForQueues(state))) now = 'waiting';
    const situation = {
      isWaiting: now !== 'free',
      isPlaying: Boolean(selectCurrentUserLiveMatch(state)),
      isInFront: isInFront(),
      isOnline: selectIsOnline(state),
      isHearing: isRealtimeConnected(),
      failures,
    };
    const left = Math.round(choosePause(situation, luck)) - waited;
    if (left <= 0) return now;
    const step = Math.min(left, LOOK_EVERY_MS);
    yield delay(step);
    waited += step;
  }
}

/**
 * Loads one of the user's lists now, after every gap, every join and what else changes it unseen, and
 * at the pace that `choosePause` sets. Each list goes by itself, so that one that hangs holds up no
 * other.
 */
function* followList<R>(
  getList: RequestThunk<{userId: string; timeout?: number}, R>,
  userId: string,
  changes: ActionPattern,
  chooseTimeout?: typeof urgentTimeout,
): Generator {
  // One that comes while the list is on its way has to be followed by another fetch.
  const reasons = (yield actionChannel(
    [...RESUME_ACTIONS, ...JOINS, changes] as ActionPattern,
    buffers.sliding(1),
  )) as Channel<Action>;
  let standing: Standing = 'free';
  let failures = 0;
  try {
    while (true) {
      if (yield select(selectIsWaiting)) standing = 'waiting';
      const timeout: number | undefined =
        standing === 'free' ? undefined : chooseTimeout?.(failures);
      // The player may have asked for the list too, before it changed.
      const isAnswered = yield* read(
        getList,
        {userId, ...(timeout && {timeout})},
        REFETCH_AFTER_CHANGE,
      );
      failures = isAnswered ? 0 : failures + 1;
      if (isAnswered) standing = AFTER_ANSWER[standing];

      const {reason, turn} = (yield race({
        reason: take(reasons),
        turn: call(waitForTurn, failures, standing),
      })) as {reason?: Action; turn?: Standing};
      if (turn) standing = turn;
      if (!reason) continue;
      failures = 0;
      // What was missed may have come after the last answer.
      if (standing === 'between' || JOINS.includes(reason.type)) standing = 'waiting';
    }
  } finally {
    reasons.close();
  }
}

/** A connection that has silently died is found out here, long before its heartbeat would tell. */
export function* checkConnectionWhile(isNeeded: (state: RootState) => boolean): Generator {
  while (true) {
    yield delay(ASK_EVERY_MS);
    if ((yield select(isNeeded)) && isInFront() && isRealtimeConnected())
      yield call(checkConnection);
  }
}

/** For how long the player's check-in should have been over. */
const selectOverdue = (state: RootState): number =>
  -(selectMatchCheckInRemainingTime(state, {matchId: selectCurrentUserCheckin(state)?.id}) ?? 0);

/**
 * The one push that tells of an end may be lost. So it is asked for some seconds after the time is up, and
 * if that doesn't help ever less often, for an hour.
 */
export function* askWhenOverdue(
  selectOverdueMs: (state: RootState) => number,
  ask: () => Generator,
): Generator {
  let next = ASK_EVERY_MS;
  while (true) {
    yield delay(LOOK_EVERY_MS);
    const overdue = (yield select(selectOverdueMs)) as number;
    if (overdue <= 0) next = ASK_EVERY_MS;
    if (overdue >= next && overdue < IN_MILLISECONDS.ONE_HOUR && isRealtimeConnected()) {
      next = 2 * overdue;
      yield* ask();
    }
  }
}

export const endCheckins = (userId: string): Generator =>
  askWhenOverdue(selectOverdue, () => read(getUserMatches, {userId}, REFETCH_AFTER_CHANGE));

const selectHasMatch = (state: RootState): boolean =>
  Boolean(selectCurrentUserCheckin(state) || selectCurrentUserLiveMatch(state));

/**
 * The one push that shows a found match may be lost, too: its player is only out of the queue. So for who
 * hasn't left it, nor let a match go, the list is asked some seconds later, and once more.
 */
export function* findMatches(userId: string): Generator {
  /** Who leaves one queue may still wait in another. */
  let left = '';
  yield takeEvery(leaveQueue.success.type, ({meta}: SucceededAction<{id: string}>) => {
    left = meta.request.args.id;
  });
  yield takeEvery(userQueueSubscribed.dataActionType, () => {
    left = '';
  });
  function* findMatch({payload}: {payload: {entity: Partial<LastPlayed>}}): Generator {
    const {queueId, cooldown} = payload.entity;
    for (const failures of [0, 1]) {
      yield delay(ASK_EVERY_MS);
      if (queueId === left || cooldown || (yield select(selectHasMatch))) return;
      yield* read(getUserMatches, {userId, timeout: urgentTimeout(failures)}, REFETCH_AFTER_CHANGE);
    }
  }
  yield takeLatest(userQueueUnsubscribed.dataActionType, isolateErrors(findMatch));
}

/** Deadlines follow the server's clock, and the phone's may have been set meanwhile. */
function* compareClocks(): Generator {
  yield putThunk(getTime(undefined, {force: true}));
}

/** Keeps the user's matches and queues true, also when what is pushed doesn't arrive. */
export function* refreshMatchStateOnAppOpen(): Generator {
  const userId = (yield select(selectCurrentUserId)) as string | undefined;
  if (!userId) return;
  yield call(compareClocks);
  yield takeEvery(RESUME_ACTIONS, compareClocks);
  yield fork(keepOwnMatches);
  yield fork(findMatches, userId);
  // Only a store that closes ends one of these, and with it all.
  yield race([
    call(subscribePrivateUserChannel, userId),
    call(() => followList(getUserMatches, userId, changesMatches, urgentTimeout)),
    call(() => followList(getUserQueues, userId, QUEUE_CHANGES)),
    call(endCheckins, userId),
    call(checkConnectionWhile, state => selectIsWaiting(state) || selectIsChoosing(state)),
  ]);
}

/** An acceptance may have counted though its answer was lost, or come too late: the match tells. */
function* checkAcceptance({meta}: FailedAction<{matchId: string}>): Generator {
  yield putThunk(getMatch(meta.request.args, REFETCH_AFTER_CHANGE));
}

/** A place that has been left is gone, also where no push has told by then. */
function* checkDeparture({meta}: SucceededAction<{id: string; userId: string}>): Generator {
  const {id, userId} = meta.request.args;
  const queue = (yield select(selectCurrentUserQueue, {userId})) as UserQueueEntry | undefined;
  if (queue?.players?.some(({queueId}) => queueId === id))
    yield putThunk(getUserQueues({userId}, REFETCH_AFTER_CHANGE));
}

/** Follows whoever is signed in: the next session takes the place of the last, or ends it. */
export function* watchLoginAndWatchMatchState(): Generator {
  yield takeEvery(checkInMatch.failure.type, isolateErrors(checkAcceptance));
  yield takeEvery(leaveQueue.success.type, isolateErrors(checkDeparture));
  yield takeLatest(
    [FETCH_CURRENT_SESSION_SUCCESS, UNAUTH],
    restartOnError(refreshMatchStateOnAppOpen),
  );
}
