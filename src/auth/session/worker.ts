import type {UnknownAction} from '@reduxjs/toolkit';
import {buffers, eventChannel} from 'redux-saga';
import {call, delay, put, select, takeLatest} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {GAP_ENDED} from '#/auth/realtime/gaps';
import {bindUserBetaTagAdded} from '#/auth/realtime/privateUserChannel';
import {refreshRetryDelay} from '#/auth/tokenWorkers';
import {UNAUTH} from '#/core/store/session';
import {contain} from '#/core/workers/guard';
import {putEvents} from '#/core/workers/putEvents';
import {addUserTag, fetchCurrentSessionRequest, setAccount} from './actions';
import {getCurrentSession} from './api';
import type {SessionRecord} from './types';

export const createPrivateUserBindingsEventChannel = (userId: string) =>
  eventChannel<UnknownAction>(
    emit => bindUserBetaTagAdded(userId, ({tag}) => emit(addUserTag(tag))),
    buffers.expanding(),
  );

/** Gives the user the tags that the platform adds, until whoever started it cancels it. */
export function* subscribePrivateUserChannel(userId: string): Generator {
  yield* putEvents(createPrivateUserBindingsEventChannel(userId));
}

/**
 * A changed profile comes back with some fields under other names than the session has. Those
 * would keep their old values, so the session is fetched again.
 */
export function* watchProfileChanges(): Generator {
  yield takeLatest('users/updateUser/succeeded', function* refreshSession() {
    yield put(fetchCurrentSessionRequest());
  });
}

const selectSession = (state: RootState) => state.session;

const fetchAccount = () =>
  getCurrentSession().then(
    ({data}) => data?.payload,
    () => undefined,
  );

/** It is no new session: whoever begins work when one has loaded must not begin again. */
function* refreshAccount(): Generator {
  for (let attempt = 0; ; attempt++) {
    const held = yield select(selectSession);
    if (!held) return;
    const account = (yield call(fetchAccount)) as SessionRecord | undefined;
    // What has changed the account while the answer was on its way is newer than the answer.
    if (account && held === (yield select(selectSession))) return yield put(setAccount(account));
    yield delay(refreshRetryDelay(attempt));
  }
}

/** A tag or a friend request that was pushed while nobody listened stands in the account. */
export function* watchAccountGaps(): Generator {
  yield takeLatest([...GAP_ENDED, UNAUTH], contain(refreshAccount));
}
