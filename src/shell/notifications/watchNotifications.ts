/*
 * Passes notifications from the push channel on to navigation and the store, from sign-in until
 * sign-out. They are handled one at a time: wait for the app navigator, open the link if there is
 * one, then dispatch the click.
 */
import type {EventChannel} from 'redux-saga';
import {call, put, race, take, takeLeading} from 'redux-saga/effects';
import {AUTH_SUCCESS} from '#/auth/tokens/actions';
import {UNAUTH} from '#/core/store/session';
import {runEffect} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {waitUntil} from '#/core/workers/waitUntil';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {NavigationActionType, selectIsAppNavigatorLoaded} from '#/navigation/slice';
import {notificationClicked} from '#/push/actions';
import type {InternalNotification} from '#/push/notification';
import {createNotificationsChannel} from '#/push/pushService';

function* listenForRemoteNotifications(): Generator {
  const notificationChannel = createNotificationsChannel() as EventChannel<InternalNotification>;
  try {
    while (true) {
      const notification = yield* runEffect(take(notificationChannel));
      yield call(waitUntil, selectIsAppNavigatorLoaded, NavigationActionType.AppNavigatorLoaded);
      if (notification.link) yield call(deeplinkOrOpenUrl, notification.link);
      yield put(notificationClicked(notification));
    }
  } finally {
    // Also runs on cancellation, which is how sign-out ends the endless loop: `race` cancels the
    // call that lost to `UNAUTH`.
    notificationChannel.close();
  }
}

/** Handles tapped notifications once the player is signed in and the app's screens are ready. */
export function* watchNotifications(): Generator {
  // While one session is listening, `takeLeading` ignores further `AUTH_SUCCESS` actions, so a
  // repeated one doesn't open a second channel.
  yield takeLeading(
    AUTH_SUCCESS,
    isolateErrors(function* listenUntilSignOut() {
      yield race([call(listenForRemoteNotifications), take(UNAUTH)]);
    }),
  );
}
