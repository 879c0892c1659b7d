import type {Action} from '@reduxjs/toolkit';
import {channel} from 'redux-saga';
import {all, call, delay, put, take, takeEvery, takeLatest, takeLeading} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS} from '#/auth/tokens/actions';
import {selectAccessToken} from '#/auth/tokens/selectors';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {OFFLINE, ONLINE, selectIsOnline} from '#/core/device/connectivity';
import {pollTick, realtimeResumed} from '#/core/device/resumeCount';
import {UNAUTH} from '#/core/store/session';
import {raceEffects, select} from '#/core/workers/effects';
import {appState} from '#/platform/appState';
import {replaceRefusedToken} from '../tokenWorkers';
import {checkConnection, disconnect, isRealtimeConnected, upgradeConnection} from './edge';

/** Receives a message each time the realtime connection is ready. */
const readyChannel = channel<{mayHaveMissedEvents: boolean}>();

/** Receives each access token that the realtime service has rejected. */
const refusedTokenChannel = channel<string>();

/**
 * Dispatches `realtimeResumed` after each reconnect, because events might have been missed. Also
 * does this after the first connection if an earlier attempt failed or if the account was already
 * loaded. In both cases, views might have fetched data earlier and missed its changes since then.
 */
function* reportReconnects(): Generator {
  let isFirstConnection = true;
  while (true) {
    const {connection} = yield* raceEffects({connection: take(readyChannel), unauth: take(UNAUTH)});
    if (!connection) {
      isFirstConnection = true;
      continue;
    }
    const isAccountLoaded = Boolean(yield* select(selectCurrentUserId));
    if (!isFirstConnection || connection.mayHaveMissedEvents || isAccountLoaded)
      yield put(realtimeResumed());
    isFirstConnection = false;
  }
}

/** How long to wait for a reconnect after the network has returned. Most reconnects are faster. */
const RECONNECTED_WITHIN_MS = 2000;

/**
 * Dispatches `realtimeResumed` when the network returns, because requests might have failed even if
 * the realtime connection survived. If the connection was lost too, this first waits for
 * `reportReconnects` to dispatch the action, so that views don't refetch twice.
 */
function* reportNetworkReturn(): Generator {
  yield take(ONLINE);
  if (!isRealtimeConnected()) {
    const {hasResumed} = yield* raceEffects({
      hasResumed: take(realtimeResumed.type),
      isLate: delay(RECONNECTED_WITHIN_MS),
    });
    if (hasResumed) return;
  }
  if (yield* select(selectCurrentUserId)) yield put(realtimeResumed());
}

const POLL_INTERVAL_MS = 5000;

/**
 * Dispatches `pollTick` regularly while there is no realtime connection, for example because the
 * network blocks WebSockets. Views then poll for changes. To ignore short disconnections, two
 * checks in a row must find no connection.
 */
function* emitPollTicks({type}: Action): Generator {
  if (type === UNAUTH) return;
  let wasConnected = true;
  while (true) {
    yield delay(POLL_INTERVAL_MS);
    const isConnected = isRealtimeConnected();
    const canPoll =
      appState.current() !== 'background' &&
      (yield* select(selectCurrentUserId)) &&
      (yield* select(selectIsOnline));
    if (canPoll && !wasConnected && !isConnected) yield put(pollTick());
    wasConnected = isConnected;
  }
}

function* upgradeWorker(): Generator {
  const token = yield* select(selectAccessToken);
  yield call(upgradeConnection, token, {
    onReady: mayHaveMissedEvents => readyChannel.put({mayHaveMissedEvents}),
    onRefused: () => token && refusedTokenChannel.put(token),
  });
}

function* disconnectWorker(): Generator {
  yield call(disconnect);
}

/**
 * Connects to the realtime service with each new access token. Checks the connection when the app
 * returns to the foreground or the network is back, because the connection's own timers don't run
 * while the phone sleeps.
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
