import {select, takeLatest} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {putThunk} from '#/core/workers/putThunk';
import {getMemberships} from './requests';

/** A membership is bought on the web site, so mostly while the app is away and hears nothing. */
export function* watchMemberships(): Generator {
  yield takeLatest(RESUME_ACTIONS, function* (): Generator {
    if (yield select(selectCurrentUserId)) yield putThunk(getMemberships(undefined, {force: true}));
  });
}
