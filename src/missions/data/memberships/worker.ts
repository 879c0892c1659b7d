import {takeLatest} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {select} from '#/core/workers/effects';
import {putThunk} from '#/core/workers/putThunk';
import {getMemberships} from './requests';

/**
 * Reloads the memberships after a reconnect or when the app returns to the foreground. The player
 * might have bought a membership on the website in the meantime.
 */
export function* watchMemberships(): Generator {
  yield takeLatest(RESUME_ACTIONS, function* (): Generator {
    if (yield* select(selectCurrentUserId))
      yield putThunk(getMemberships(undefined, {force: true}));
  });
}
