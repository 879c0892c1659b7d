import {select, takeLatest} from 'redux-saga/effects';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {GAP_ENDED} from '#/core/device/gaps';
import {putCommand} from '#/core/workers/putCommand';
import {getActivityRecipientsCount} from './requests';

/** During a gap nobody told how much is unread. */
export function* watchUnreadCount(): Generator {
  yield takeLatest(GAP_ENDED, function* refresh(): Generator {
    if (!(yield select(selectIsLoggedIn))) return;
    yield putCommand(getActivityRecipientsCount(undefined, {force: true}));
  });
}
