import {call, delay, fork, put, race, take} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {
  FETCH_CURRENT_SESSION_FAILURE,
  FETCH_CURRENT_SESSION_SUCCESS,
  fetchCurrentSessionRequest,
} from '#/auth/session/actions';
import {selectAccessToken} from '#/auth/tokens/selectors';
import {chatConstants} from '#/chat/connection/chatConstants';
import {initChat, retryFailedMembershipRequests} from '#/chat/connection/initChat';
import type {ChatThunk} from '#/chat/state/services';
import {getMissingVCards} from '#/chat/state/vCards/thunks';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {ONLINE} from '#/core/device/connectivity';
import {setVCardsFetched} from '#/core/device/init';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {selectAreFeaturesSettled} from '#/core/flags/selectors';
import {getFeatureFlags} from '#/core/flags/slice';
import type {RequestThunk} from '#/core/requests/types';
import {getSessionNumber, UNAUTH} from '#/core/store/session';
import {makeDecayer} from '#/core/time/backoff';
import {getTime} from '#/core/time/serverTime';
import {raceEffects, runEffect} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {fetchAndWait} from '#/core/workers/fetchAndWait';
import {putThunk} from '#/core/workers/putThunk';
import {waitUntil} from '#/core/workers/waitUntil';
import {fetchUserContentPreferences} from '#/feed/data/socialActions';
import {getGames} from '#/games/data/config/requests';
import {getMemberships} from '#/missions/data/memberships/requests';
import {getActivityRecipientsCount} from '#/shell/activity/requests';

/**
 * The first delays are short, because the player is waiting. Later delays are long, so that the app
 * doesn't overload a service that is down.
 */
const getSessionRetryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 60_000});

/** Retries until the session has loaded, because no screen opens without it. */
function* fetchSession(): Generator {
  for (let failureCount = 0; ; failureCount++) {
    yield put(fetchCurrentSessionRequest());
    const result = yield* runEffect(
      take([FETCH_CURRENT_SESSION_SUCCESS, FETCH_CURRENT_SESSION_FAILURE]),
    );
    if (result.type === FETCH_CURRENT_SESSION_SUCCESS) return;
    const {isLoaded} = yield* raceEffects({
      isRetryDue: delay(getSessionRetryDelay(failureCount)),
      hasResumed: take([ONLINE, APP_STATE_ACTIVE]),
      // The player might have pressed "Retry", which also loads the session.
      isLoaded: take(FETCH_CURRENT_SESSION_SUCCESS),
    });
    if (isLoaded) return;
  }
}

const MAX_RETRY_DELAY_MS = 60_000;

/**
 * Retries until the data has loaded, for example after an offline start. Screens rely on this,
 * because they don't request the data themselves.
 */
function* loadWithRetries<A, R>(thunk: RequestThunk<A, R>, args: A): Generator {
  for (let retryDelay = 1000; !(yield* fetchAndWait(thunk, args)); retryDelay *= 2) {
    yield race([
      delay(Math.min(retryDelay, MAX_RETRY_DELAY_MS)),
      // Retry immediately if the connection seems to work again.
      take([...RESUME_ACTIONS, FETCH_CURRENT_SESSION_SUCCESS]),
    ]);
  }
}

/**
 * Loads the vCards (chat profiles) of the user's friends. Lists of friends wait for
 * `setVCardsFetched`, so dispatch it even if there are no friends or the request fails.
 */
const loadFriendVCards = (): ChatThunk<Promise<void>> => async (dispatch, getState) => {
  const session = getSessionNumber();
  await dispatch(getMissingVCards(selectFriendsIds(getState()) ?? []));
  if (session === getSessionNumber()) dispatch(setVCardsFetched(true));
};

/**
 * How long the chat waits for the feature flags. The chat also works without them, so a slow or
 * failed request must not block it.
 */
const FLAGS_TIMEOUT_MS = 3000;

function* startChat(): Generator {
  yield race([call(waitUntil, selectAreFeaturesSettled, '*'), delay(FLAGS_TIMEOUT_MS)]);
  // The token exists, because this worker ends when the player signs out. So this doesn't wait.
  const accessToken = yield* waitUntil(selectAccessToken, '*');
  const hostApplication = chatConstants.HOST_APPLICATION.MOBILE;
  const numHubs = {limit: 50};
  yield* retryFailedMembershipRequests({numHubs});
  yield putThunk(initChat({accessToken, numHubs, hostApplication}));
}

function* loadPrivateData(): Generator {
  yield fork(() => loadWithRetries(getGames, {}));
  yield* fetchSession();
  // Phones send only a few requests at a time. Let the open screen send its requests first.
  yield delay(0);
  yield fork(() => loadWithRetries(getMemberships, undefined));
  yield fork(() => loadWithRetries(getTime, undefined));
  yield fork(() => loadWithRetries(getFeatureFlags, undefined));
  yield fork(isolateErrors(startChat));
  yield putThunk(getActivityRecipientsCount());
  // `fetchSession` has loaded the user's ID, so this doesn't wait.
  const userId = yield* waitUntil(selectCurrentUserId, '*');
  yield put(fetchUserContentPreferences.request({userId}));
  yield putThunk(loadFriendVCards());
}

/** Loads the user's data after each sign-in, and stops at a sign-out. */
export function* fetchPrivateDataWorker(): Generator {
  yield race({loaded: call(loadPrivateData), unauth: take(UNAUTH)});
}
