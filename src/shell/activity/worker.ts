import {takeEvery, takeLatest} from 'redux-saga/effects';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {select} from '#/core/workers/effects';
import {pollWithoutRealtime} from '#/core/workers/pollWithoutRealtime';
import {putThunk} from '#/core/workers/putThunk';
import {retryUntilUpToDate} from '#/core/workers/retryUntilUpToDate';
import {getRecipientId} from './activitiesSlice';
import {getActivityRecipientsCount, markActivitiesAsRead} from './requests';
import {selectRecipientUnreadCount} from './selectors';

const refetchUnreadCount = () => putThunk(getActivityRecipientsCount(undefined, {forceNew: true}));

type MarkAsReadSuccess = ReturnType<typeof markActivitiesAsRead.success>;

/** Keeps the number of unread activities up to date. */
export function* watchUnreadCount(): Generator {
  yield* retryUntilUpToDate(getActivityRecipientsCount);
  // Refetch the count after the app was offline or in the background, because it might have
  // changed.
  yield takeLatest(RESUME_ACTIONS, function* refetchOnResume(): Generator {
    if (yield* select(selectIsLoggedIn)) yield refetchUnreadCount();
  });
  yield* pollWithoutRealtime(() =>
    putThunk(getActivityRecipientsCount(undefined, {staleTime: 0, isBackground: true})),
  );
  // Marking activities as read should set the count to 0. If the count isn't 0, an event arrived in
  // the meantime, so refetch the count.
  yield takeEvery(
    markActivitiesAsRead.success.type,
    function* refetchIfUnread({meta}: MarkAsReadSuccess): Generator {
      const recipientId = getRecipientId(meta.request.args);
      if (yield* select(selectRecipientUnreadCount, {recipientId})) yield refetchUnreadCount();
    },
  );
}
