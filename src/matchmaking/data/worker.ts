import type {Action} from '@reduxjs/toolkit';
import {buffers, type Channel} from 'redux-saga';
import {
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
import {isConnected, wake} from '#/auth/realtime/edge';
import {realtimeResumed} from '#/auth/realtime/worker';
import {FETCH_CURRENT_SESSION_SUCCESS} from '#/auth/session/actions';
import {subscribePrivateUserChannel} from '#/auth/session/worker';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {selectIsOnline} from '#/core/device/connectivity';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {type FailedAction, RequestStatus, type SucceededAction} from '#/core/requests/types';
import {UNAUTH} from '#/core/store/session';
import {makeDecayer} from '#/core/time/decayer';
import {getTime} from '#/core/time/serverTime';
import {contain, guard} from '#/core/workers/guard';
import {putCommand} from '#/core/workers/putCommand';
import {waitUntil} from '#/core/workers/waitUntil';
import {checkInMatch, getMatch} from './match/requests';
import {selectMatch} from './match/selectors';
import type {Match} from './match/types';
import {getUserQueues} from './queues/requests';
import {selectCurrentUserQueue} from './queues/userQueueSelectors';
import {
  makeSelectCurrentUserMatches,
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
} from './userMatches/currentUserSelectors';
import {getUserMatches} from './userMatches/requests';
import type {UserMatch} from './userMatches/types';

const isAnswerFor = (userId: string) => (action: Action) =>
  [getUserMatches.success.type, getUserMatches.failure.type].includes(action.type) &&
  (action as SucceededAction<{userId: string}>).meta.request.args.userId === userId;

const selectCurrentUserMatches = makeSelectCurrentUserMatches();

/** A record without a version is a few pushed fields; one in another state has missed a push. */
const isOutdated = (stored: Match, {state}: UserMatch): boolean =>
  !stored.version || stored.state !== state;

/**
 * Nothing held counts as fresh here: what was pushed while nobody listened is lost. The match that
 * the user is asked to accept is needed whole.
 */
export function* fetchUserMatchesAndQueues(userId: string): Generator {
  // Deadlines follow the server's clock, and the phone's may have been set meanwhile.
  yield putCommand(getTime(undefined, {force: true}));
  yield putCommand(getUserMatches({userId}));
  yield putCommand(getUserQueues({userId}, {force: true}));
  const {type} = (yield take(isAnswerFor(userId))) as Action;
  if (type === getUserMatches.failure.type) return;

  const matches = (yield select(selectCurrentUserMatches)) as Record<string, UserMatch>;
  const shown = (yield select(selectCurrentUserCheckin)) as UserMatch | undefined;
  for (const match of Object.values(matches)) {
    const stored = (yield select(selectMatch, {matchId: match.id})) as Match | undefined;
    // The player may have accepted it on another device meanwhile.
    if (match === shown || (stored && isOutdated(stored, match))) {
      yield putCommand(getMatch({matchId: match.id}));
    }
  }
}

const LIST_REQUESTS = [
  createSelectRequestByArgs(getUserMatches),
  createSelectRequestByArgs(getUserQueues),
];
// A found match waits half a minute for its players, and may be in the very list that failed.
const retryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 60_000});

/** Ends when it is time to ask again for a list that could not be had. */
function* waitForRetry(userId: string, failures: number): Generator {
  const hasFailed = (state: unknown) =>
    LIST_REQUESTS.some(find => find(state, {userId})?.status === RequestStatus.Failed);
  yield call(waitUntil, hasFailed, [getUserMatches.failure.type, getUserQueues.failure.type]);
  yield delay(retryDelay(failures));
  return true;
}

/** Well within the half minute that a found match waits. */
const ASK_EVERY_MS = 5000;

/**
 * Ends when it is time to ask for news: the player waits for a match, or is in one, and what is
 * pushed doesn't arrive. Some networks let the app's requests pass and never a realtime connection.
 * One that has silently died is found out here, long before it would be by itself.
 */
function* waitUnheard(userId: string): Generator {
  while (true) {
    yield delay(ASK_EVERY_MS);
    const isWaiting = (yield select(
      (state: RootState) =>
        selectCurrentUserQueue(state, {userId})?.players?.length ||
        selectCurrentUserCheckin(state) ||
        selectCurrentUserLiveMatch(state),
    )) as unknown;
    if (!isWaiting || !(yield select(selectIsOnline))) continue;
    if (!(yield call(isConnected))) return;
    yield call(wake);
  }
}

/**
 * Loads the user's matches and queues now and whenever something may have been missed: the app was
 * away, or the realtime connection. What fails is tried again.
 */
export function* refreshMatchStateOnAppOpen(): Generator {
  const userId = (yield select(selectCurrentUserId)) as string | undefined;
  if (!userId) return;
  yield fork(subscribePrivateUserChannel, userId);
  // The connection may come back during a refresh, which then has to be followed by another.
  const gaps = (yield actionChannel(realtimeResumed.type, buffers.sliding(1))) as Channel<Action>;
  try {
    for (let failures = 0; ; failures++) {
      yield call(fetchUserMatchesAndQueues, userId);
      const {isBack, hasMissed} = (yield race({
        isBack: take(APP_STATE_ACTIVE),
        hasMissed: take(gaps),
        isRetry: call(waitForRetry, userId, failures),
        isUnheard: call(waitUnheard, userId),
      })) as {isBack?: Action; hasMissed?: Action};
      if (isBack || hasMissed) failures = -1;
    }
  } finally {
    gaps.close();
  }
}

/** An acceptance may have counted though its answer was lost, or come too late: the match tells. */
function* checkAcceptance({meta}: FailedAction<{matchId: string}>): Generator {
  yield putCommand(getMatch({matchId: meta.request.args.matchId}));
}

/** Follows whoever is signed in: the next session takes the place of the last, or ends it. */
export function* watchLoginAndWatchMatchState(): Generator {
  yield takeEvery(checkInMatch.failure.type, contain(checkAcceptance));
  yield takeLatest([FETCH_CURRENT_SESSION_SUCCESS, UNAUTH], guard(refreshMatchStateOnAppOpen));
}
