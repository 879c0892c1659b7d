import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction, createReducer} from '#/core/store/createReducer';
import {device} from '#/platform/device';

export const INIT_APP = 'INIT_APP';
export const APP_INITIALIZED = 'APP_INITIALIZED';
export const VCARDS_FETCHED = 'VCARDS_FETCHED';
export const SET_CODEPUSH_VERSION = 'SET_CODEPUSH_VERSION';

export const initApp = createPayloadedAction(INIT_APP);
export const setIsAppInitialized = createPayloadedAction<boolean>(APP_INITIALIZED);
export const setVCardsFetched = createPayloadedAction<boolean>(VCARDS_FETCHED);
export const setCodePushVersion = createPayloadedAction<string>(SET_CODEPUSH_VERSION);

interface InitState {
  /** Whether the app knows which screen to show first. */
  appInitialized: boolean;
  /** Whether the request for the friends' chat profiles (vCards) has ended, even if it failed. */
  vCardsFetched: boolean;
}

/** Startup progress of the running app. */
export const init = createReducer<InitState>(
  {appInitialized: false, vCardsFetched: false},
  {
    [APP_INITIALIZED](state, isInitialized: boolean) {
      state.appInitialized = isInitialized;
    },
    [VCARDS_FETCHED](state, areFetched: boolean) {
      state.vCardsFetched = areFetched;
    },
  },
);

interface DeviceInfoState {
  version: string;
  buildNumber: string;
  /** The label of the running over-the-air update. */
  codePushVersion?: string;
}

export const deviceInfo = createReducer<DeviceInfoState>(
  {version: device.appVersion, buildNumber: String(device.buildNumber)},
  {
    [SET_CODEPUSH_VERSION](state, label: string) {
      state.codePushVersion = label;
    },
  },
);

export const selectIsAppInitialized = (state: RootState): boolean => state.init.appInitialized;

export const selectVCardsFetched = (state: RootState): boolean => state.init.vCardsFetched;
