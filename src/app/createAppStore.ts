import {configureStore, type Middleware} from '@reduxjs/toolkit';
import createSagaMiddleware, {END, type Saga, type Task} from 'redux-saga';
import {cleanForNewUser, type PersistedDataOwner} from '#/auth/currentUser/owner';
import {socketMiddleware} from '#/auth/realtime/socketMiddleware';
import {createChatServices} from '#/chat/connection/createChatServices';
import type {ChatServices} from '#/chat/state/services';
import {isSettingEnabled} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {saveOpenForms} from '#/core/memory/drafts';
import {cleanOnUnauth} from '#/core/store/cleanOnUnauth';
import {persistSlices, withRestoredSlices} from '#/core/store/persistence';
import {endSession, UNAUTH} from '#/core/store/session';
import {appState} from '#/platform/appState';
import {PERSISTED_SLICES, type RootState, rootReducer, USER_CONTENT_SLICES} from './rootReducer';

/** Raises the session number before anybody learns of the sign-out, which closes the forms. */
const sessionMiddleware: Middleware =
  ({dispatch}) =>
  next =>
  action => {
    if ((action as {type?: unknown}).type === UNAUTH) {
      dispatch(saveOpenForms());
      endSession();
    }
    return next(action);
  };

/**
 * A login may end by itself, as after a change of the password, and its player come back: only
 * "Logout" takes their texts along. Another player finds none of them.
 */
const selectKeptSlices = ({owner}: {owner?: PersistedDataOwner}) =>
  owner?.isLeaving ? [] : USER_CONTENT_SLICES;

/**
 * The one store. An action passes the deferred commands and the socket middleware, then the
 * reducers; workers see it once the state reflects it.
 */
export function createAppStore(
  initialState: Partial<RootState> = {},
  services = createChatServices(),
) {
  const workers = createSagaMiddleware({
    onError: (error, {sagaStack}) => logger.error(error, {extra: [['sagaStack', sagaStack]]}),
  });
  const store = configureStore({
    reducer: withRestoredSlices(
      cleanForNewUser(cleanOnUnauth(rootReducer, selectKeptSlices), PERSISTED_SLICES),
      logger.error,
    ),
    preloadedState: initialState as RootState,
    middleware: getDefaultMiddleware =>
      getDefaultMiddleware({
        thunk: {extraArgument: services as ChatServices},
        serializableCheck: false,
        immutableCheck: false,
        actionCreatorCheck: false,
      })
        .prepend(sessionMiddleware)
        // After the deferred commands: workers must see actions only, never a command itself.
        .concat(workers, socketMiddleware),
    devTools: isSettingEnabled('__IS_NOT_DEPLOYMENT__') && {name: 'mobile', maxAge: 200},
  });
  const saveForms = () => store.dispatch(saveOpenForms());
  // Before the persistor hears of it, and writes.
  appState.onChange(state => state !== 'active' && saveForms());
  const persistor = persistSlices(store, PERSISTED_SLICES, selectKeptSlices, logger.error);
  const appStore = Object.assign(store, {
    runSaga: <S extends Saga>(worker: S, ...args: Parameters<S>): Task =>
      workers.run(worker, ...args),
    /** Ends every worker that waits for an action. */
    close: () => store.dispatch(END),
  });
  services.chatConnection.setStore(appStore);
  return {
    store: appStore,
    persistor: {
      ...persistor,
      flush() {
        saveForms();
        return persistor.flush();
      },
    },
  };
}

export type AppStore = ReturnType<typeof createAppStore>['store'];
