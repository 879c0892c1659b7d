import {select, takeLatest} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {GAP_ENDED} from '#/core/device/gaps';
import {putCommand} from '#/core/workers/putCommand';
import {getMemberships} from './requests';

/** A membership is bought on the web site, so mostly while the app is away and hears nothing. */
export function* watchMemberships(): Generator {
  yield takeLatest(GAP_ENDED, function* (): Generator {
    if (yield select(selectCurrentUserId))
      yield putCommand(getMemberships(undefined, {force: true}));
  });
}
