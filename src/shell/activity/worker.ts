import {takeLatest} from 'redux-saga/effects';
import {realtimeResumed} from '#/auth/realtime/worker';
import {putCommand} from '#/core/workers/putCommand';
import {getActivityRecipientsCount} from './requests';

/** While the realtime service was out of reach nobody told how much is unread. */
export function* watchUnreadCount(): Generator {
  yield takeLatest(realtimeResumed.type, function* refresh() {
    yield putCommand(getActivityRecipientsCount(undefined, {force: true}));
  });
}
