import {all, fork, put, takeEvery, takeLatest} from 'redux-saga/effects';
import {watchAuthenticationSaga} from '#/auth/grants';
import {edgeSaga} from '#/auth/realtime/worker';
import {watchProfileChanges} from '#/auth/session/worker';
import {initWatcher} from '#/auth/startUp';
import {AUTH_SUCCESS, LOGOUT, unauth} from '#/auth/tokens/actions';
import {watchTokenExpiry, watchTokens, watchUser} from '#/auth/tokenWorkers';
import {appStateSaga} from '#/core/device/appState';
import {internetConnectionSaga} from '#/core/device/connectivity';
import {watchAllRequests} from '#/core/legacyRequests/createApiModule';
import {contain, guard} from '#/core/workers/guard';
import {watchLoginAndWatchMatchState} from '#/matchmaking/worker';
import {watchUnreadCount} from '#/shell/activity/worker';
import {fetchPrivateDataWorker} from './privateData';

function* authenticationSaga(): Generator {
  yield takeLatest(AUTH_SUCCESS, contain(fetchPrivateDataWorker));
  yield takeEvery(LOGOUT, function* signOut() {
    yield put(unauth());
  });
}

/** The app's long-lived workers, in the order in which they hear of an action. */
const WORKERS = [
  edgeSaga,
  watchAllRequests,
  appStateSaga,
  watchAuthenticationSaga,
  watchTokens,
  watchUser,
  watchTokenExpiry,
  watchProfileChanges,
  authenticationSaga,
  internetConnectionSaga,
  initWatcher,
  watchLoginAndWatchMatchState,
  watchUnreadCount,
];

/** Starts every worker. One that fails starts again by itself, the others go on. */
export function* rootSaga(): Generator {
  yield all(WORKERS.map(worker => fork(guard(worker))));
}
