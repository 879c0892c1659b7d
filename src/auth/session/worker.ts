import type {UnknownAction} from '@reduxjs/toolkit';
import {buffers, eventChannel} from 'redux-saga';
import {put, takeLatest} from 'redux-saga/effects';
import {bindUserBetaTagAdded} from '#/auth/realtime/privateUserChannel';
import {putEvents} from '#/core/workers/putEvents';
import {addUserTag, fetchCurrentSessionRequest} from './actions';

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
