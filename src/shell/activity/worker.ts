import {select, takeEvery, takeLatest} from 'redux-saga/effects';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {GAP_ENDED} from '#/core/device/gaps';
import {inSilence} from '#/core/workers/inSilence';
import {keepCounted} from '#/core/workers/keepCounted';
import {putCommand} from '#/core/workers/putCommand';
import {recipientIdOf} from './activitiesSlice';
import {getActivityRecipientsCount, markActivitiesAsRead} from './requests';
import {selectRecipientUnreadCount} from './selectors';

const recount = () => putCommand(getActivityRecipientsCount(undefined, {anew: true}));

type Marked = ReturnType<typeof markActivitiesAsRead.success>;

export function* watchUnreadCount(): Generator {
  yield* keepCounted(getActivityRecipientsCount);
  // During a gap nobody told how much is unread.
  yield takeLatest(GAP_ENDED, function* refresh(): Generator {
    if (yield select(selectIsLoggedIn)) yield recount();
  });
  yield* inSilence(() =>
    putCommand(getActivityRecipientsCount(undefined, {staleTime: 0, quiet: true})),
  );
  // What was told while the feed was being marked may count what is read now.
  yield takeEvery(markActivitiesAsRead.success.type, function* check({meta}: Marked): Generator {
    const recipientId = recipientIdOf(meta.request.args);
    if (yield select(selectRecipientUnreadCount, {recipientId})) yield recount();
  });
}
