/*
 * Starts the background work of the app: one root saga forks each worker of a fixed list, and the
 * workers then wait for actions on their own. The order of the list matters, because a worker that
 * starts earlier also gets an action earlier. Each worker is wrapped before it is forked, so that
 * an error stays with the worker that caused it. The loading of private data after a sign-in has
 * its watcher here, while the other workers come from their features.
 */
import {all, fork, takeLatest} from 'redux-saga/effects';
import {watchTracking} from '#/analytics/flags/worker';
import {mixpanelSaga, watchAnalytics, watchAnalyticsMixpanel} from '#/analytics/product/workers';
import {watchTrackedUser} from '#/analytics/tracker/worker';
import {watchAuthenticationSaga} from '#/auth/grants';
import {edgeSaga} from '#/auth/realtime/worker';
import {initWatcher} from '#/auth/startupSignIn';
import {AUTH_SUCCESS} from '#/auth/tokens/actions';
import {watchTokenExpiry, watchTokens, watchUser} from '#/auth/tokenWorkers';
import {watchGroupChatInvites, watchLostRooms} from '#/chat/connection/joinWorkers';
import * as chat from '#/chat/connection/workers';
import {watchChatTokens} from '#/chat/state/chatApi';
import {watchFormerFriends} from '#/chat/state/presence/worker';
import {appStateSaga} from '#/core/device/appState';
import {internetConnectionSaga} from '#/core/device/connectivity';
import {watchAllRequests} from '#/core/legacyRequests/createApiModule';
import {isolateErrors, restartOnError} from '#/core/workers/errorHandling';
import {watchLikes, watchPosts, watchReposts} from '#/feed/data/workers';
import {watchGames} from '#/games/data/config/worker';
import {watchMatchEvents} from '#/matchmaking/data/match/worker';
import {watchCastVotes, watchRestartedVotes} from '#/matchmaking/data/votes/worker';
import {watchLoginAndWatchMatchState} from '#/matchmaking/data/worker';
import {watchMemberships} from '#/missions/data/memberships/worker';
import {watchDeviceTokens} from '#/push/deviceTokens';
import {watchUnreadCount} from '#/shell/activity/worker';
import {navigationSaga} from '#/shell/notifications/navigationWorker';
import {watchNotifications} from '#/shell/notifications/watchNotifications';
import {refetchChangedTeams} from '#/teams/data/worker';
import {watchDeletedTournaments} from '#/tournaments/data/championship/worker';
import {watchJoinQueueProposal} from '#/tournaments/data/joinQueue/worker';
import {watchPartialUpdates} from '#/tournaments/data/partialUpdatesWorker';
import {
  watchAnsweredFriendRequests,
  watchFriendRequestsCount,
} from '#/users/data/friendRequests/worker';
import {fetchPrivateDataWorker} from './fetchPrivateDataWorker';
import {watchAccountChanges} from './watchAccountChanges';
import {watchOwnAccount} from './watchOwnAccount';

/**
 * Loads the private data anew at each successful sign-in. If a second sign-in comes while the
 * first load is still running, `takeLatest` cancels that load, so two loads never run side by
 * side.
 */
function* authenticationSaga(): Generator {
  // `takeLatest` forks the worker as its child, and an uncaught error in a child would also end
  // the watcher. Later sign-ins would then load nothing, which is why the worker is wrapped in
  // `isolateErrors`.
  yield takeLatest(AUTH_SUCCESS, isolateErrors(fetchPrivateDataWorker));
}

/** The app's long-running sagas, in the order in which each action reaches them. */
const WORKERS = [
  edgeSaga,
  mixpanelSaga,
  navigationSaga,
  watchAllRequests,
  watchAnalytics,
  watchAnalyticsMixpanel,
  appStateSaga,
  watchAuthenticationSaga,
  watchTokens,
  watchChatTokens,
  watchUser,
  watchTokenExpiry,
  watchAccountChanges,
  watchOwnAccount,
  watchDeviceTokens,
  watchGames,
  watchMemberships,
  watchReposts,
  watchLikes,
  watchPosts,
  watchNotifications,
  authenticationSaga,
  watchTrackedUser,
  internetConnectionSaga,
  initWatcher,
  watchMatchEvents,
  watchRestartedVotes,
  watchCastVotes,
  watchLoginAndWatchMatchState,
  watchJoinQueueProposal,
  watchPartialUpdates,
  watchDeletedTournaments,
  watchUnreadCount,
  chat.watchChatConnection,
  chat.watchChannelsNext,
  chat.watchNextCounters,
  watchGroupChatInvites,
  chat.watchMeta,
  watchLostRooms,
  chat.chatMessageFailedSaga,
  watchFormerFriends,
  watchAnsweredFriendRequests,
  watchFriendRequestsCount,
  refetchChangedTeams,
  watchTracking,
];

/** Starts all sagas. If one fails, it restarts after a delay, and the others keep running. */
export function* rootSaga(): Generator {
  // `fork` doesn't wait for a worker to end, so the whole list gets started although most workers
  // run on. The forks stay attached to this saga: it lasts as long as they do, and cancelling it
  // cancels them all. An error that escaped from one of them would cancel its siblings too, so
  // each is wrapped in `restartOnError` first.
  yield all(WORKERS.map(worker => fork(restartOnError(worker))));
}
