import {channel} from 'redux-saga';
import {all, call, put, race, select, take, takeLatest} from 'redux-saga/effects';
import {AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS} from '#/auth/tokens/actions';
import {selectAccessToken} from '#/auth/tokens/selectors';
import {createPayloadedAction} from '#/core/store/createReducer';
import {UNAUTH} from '#/core/store/session';
import {disconnect, upgradeConnection} from './edge';

/** The realtime service was out of reach for a while: what it pushed meanwhile is lost. */
export const realtimeResumed = createPayloadedAction('REALTIME_RESUMED');

const sessions = channel<true>();

/** Every session but the first after a sign-in follows a gap. */
function* reportGaps(): Generator {
  let hadSession = false;
  while (true) {
    const {isUp} = (yield race({isUp: take(sessions), unauth: take(UNAUTH)})) as {isUp?: true};
    if (isUp && hadSession) yield put(realtimeResumed());
    hadSession = Boolean(isUp);
  }
}

function* upgradeWorker(): Generator {
  const token = (yield select(selectAccessToken)) as string | undefined;
  yield call(upgradeConnection, token, {onReady: () => sessions.put(true)});
}

function* disconnectWorker(): Generator {
  yield call(disconnect);
}

/** The realtime connection follows the access token. */
export function* edgeSaga(): Generator {
  yield all([
    call(reportGaps),
    takeLatest([AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS], upgradeWorker),
    takeLatest(UNAUTH, disconnectWorker),
  ]);
}
