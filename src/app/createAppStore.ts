import {configureStore, type Middleware} from '@reduxjs/toolkit';
import createSagaMiddleware, {END, type Saga, type Task} from 'redux-saga';
import {cleanForNewUser, hasOwnerChanged, type PersistedDataOwner} from '#/auth/currentUser/owner';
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
import {removeInvalidRecords} from './removeInvalidRecords';
import {PERSISTED_SLICES, type RootState, rootReducer, USER_CONTENT_SLICES} from './rootReducer';

/**
 * Handles a sign-out before the reducers do. Saves the open forms, because their screens are about
 * to close. Ends the session, so that responses to its requests are ignored.
 */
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

type WithOwner = {owner?: PersistedDataOwner};

/**
 * Returns the slices that survive a sign-out. If the session has expired, for example after a
 * password change, the player's drafts are kept for the next sign-in. If the player has pressed
 * "Logout", nothing is kept.
 */
const selectKeptSlices = ({owner}: WithOwner) => (owner?.isLeaving ? [] : USER_CONTENT_SLICES);

/** Creates the app's store. Sagas receive actions after the reducers, so they see the new state. */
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
      removeInvalidRecords,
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
        // Sagas come after the thunk middleware, because they must only receive plain actions.
        .concat(workers, socketMiddleware),
    devTools: isSettingEnabled('__IS_NOT_DEPLOYMENT__') && {name: 'mobile', maxAge: 200},
  });
  const saveForms = () => store.dispatch(saveOpenForms());
  // Add this listener before `persistSlices` adds its own. Otherwise the state would be written to
  // storage before it contains the open forms.
  appState.onChange(state => state !== 'active' && saveForms());
  const persistor = persistSlices(store, PERSISTED_SLICES, {
    selectKeptSlices,
    hasUserChanged: (stored: WithOwner, current: WithOwner) =>
      hasOwnerChanged(stored.owner, current.owner),
    onError: logger.error,
  });
  const appStore = Object.assign(store, {
    runSaga: <S extends Saga>(worker: S, ...args: Parameters<S>): Task =>
      workers.run(worker, ...args),
    /** Ends every saga that is waiting for an action. */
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
