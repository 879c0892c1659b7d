import {startAnalytics} from '#/analytics/startAnalytics';
import {selectIsTokenUnexpired} from '#/auth/tokens/selectors';
import {waitForValidToken, waitOrReplaceRefusedToken} from '#/auth/tokenWorkers';
import {chatApi} from '#/chat/state/chatApi';
import {startCrashReports} from '#/core/log/startCrashReports';
import {ConfigKey} from '#/core/rest/client';
import {handleZelvanApiErrors} from '#/core/rest/handleZelvanApiErrors';
import zelvanApi from '#/core/rest/zelvanApi';
import {device} from '#/platform/device';
import {createAppStore} from './createAppStore';
import {rootSaga} from './rootSaga';

/**
 * Creates the store and starts all services. Sagas start before the first view is mounted, so that
 * they don't miss an action. Call this only once per process.
 */
export function startServices() {
  startCrashReports();
  startAnalytics();
  zelvanApi.setReferer(device.platform);
  zelvanApi.configure({[ConfigKey.ErrorHandler]: handleZelvanApiErrors});
  const {store, persistor} = createAppStore();
  // If the access token has expired or was rejected, requests wait for a new one.
  for (const client of [zelvanApi, chatApi])
    client.configure({
      waitForTokenRefresh: () =>
        selectIsTokenUnexpired(store.getState())
          ? undefined
          : store.runSaga(waitForValidToken).toPromise(),
      replaceToken: refusedToken =>
        store.runSaga(waitOrReplaceRefusedToken, refusedToken).toPromise(),
    });
  store.runSaga(rootSaga);
  return {store, persistor};
}
