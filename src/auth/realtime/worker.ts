import type {Action} from '@reduxjs/toolkit';
import {channel} from 'redux-saga';
import {
  all,
  call,
  delay,
  put,
  race,
  select,
  take,
  takeEvery,
  takeLatest,
  takeLeading,
} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS} from '#/auth/tokens/actions';
import {selectAccessToken} from '#/auth/tokens/selectors';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {OFFLINE, ONLINE, selectIsOnline} from '#/core/device/connectivity';
import {pollTick, realtimeResumed} from '#/core/device/resumeCount';
import {UNAUTH} from '#/core/store/session';
import {appState} from '#/platform/appState';
import {replaceRefusedToken} from '../tokenWorkers';
import {checkConnection, disconnect, isRealtimeConnected, upgradeConnection} from './edge';

/** Each time the session is up, with whether that comes late. */
const sessionChannel = channel<{mayHaveMissedEvents: boolean}>();

/** Tokens that the service has turned down. */
const refusedTokenChannel = channel<string>();

/**
 * Every session but the first after a sign-in follows a gap. That one may come late too: after a
 * failure, or when the app knows its user already and has begun to load what is theirs.
 */
function* reportReconnects(): Generator {
  let hadSession = false;
  while (true) {
    const {session} = (yield race({session: take(sessionChannel), unauth: take(UNAUTH)})) as {
      session?: {mayHaveMissedEvents: boolean};
    };
    const isUserKnown = Boolean(yield select(selectCurrentUserId));
    if (session && (hadSession || session.mayHaveMissedEvents || isUserKnown))
      yield put(realtimeResumed());
    hadSession = Boolean(session);
  }
}

/** Longer than the connection needs once the network is back. */
const RECONNECTED_WITHIN_MS = 2000;

/**
 * The connection may outlive a short loss of the network. What was asked for meanwhile has failed all
 * the same, and whoever asks again after a gap is to hear of it: once, so one that was lost too
 * gets the time to tell of it when it is back.
 */
function* reportNetworkReturn(): Generator {
  yield take(ONLINE);
  if (!isRealtimeConnected()) {
    const {hasResumed} = (yield race({
      hasResumed: take(realtimeResumed.type),
      isLate: delay(RECONNECTED_WITHIN_MS),
    })) as {hasResumed?: Action};
    if (hasResumed) return;
  }
  if (yield select(selectCurrentUserId)) yield put(realtimeResumed());
}

const POLL_INTERVAL_MS = 5000;

/**
 * Where nothing can be pushed, in a network that lets no socket through for one, whoever shows what
 * changes reads it by these beats. A connection that is back within the next hears of none.
 */
function* emitPollTicks({type}: Action): Generator {
  for (let wasConnected = true; type !== UNAUTH; wasConnected = isRealtimeConnected()) {
    yield delay(POLL_INTERVAL_MS);
    if (wasConnected || isRealtimeConnected() || appState.current() === 'background') continue;
    const shouldPoll = (yield select(selectCurrentUserId)) && (yield select(selectIsOnline));
    if (shouldPoll) yield put(pollTick());
  }
}

function* upgradeWorker(): Generator {
  const token = (yield select(selectAccessToken)) as string | undefined;
  yield call(upgradeConnection, token, {
    onReady: mayHaveMissedEvents => sessionChannel.put({mayHaveMissedEvents}),
    onRefused: () => token && refusedTokenChannel.put(token),
  });
}

function* disconnectWorker(): Generator {
  yield call(disconnect);
}

/**
 * The realtime connection follows the access token. When the phone or its network comes back, it
 * doesn't wait for its own timers, which stood still meanwhile.
 */
export function* edgeSaga(): Generator {
  yield all([
    call(reportReconnects),
    takeLatest(OFFLINE, reportNetworkReturn),
    takeLatest([AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS], upgradeWorker),
    takeLatest([AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS, UNAUTH], emitPollTicks),
    takeLatest(UNAUTH, disconnectWorker),
    takeLeading(refusedTokenChannel, replaceRefusedToken),
    takeEvery([APP_STATE_ACTIVE, ONLINE], function* checkConnectionWorker() {
      yield call(checkConnection);
    }),
  ]);
}
