import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction, createReducer} from '#/core/store/createReducer';

/** The question comes after so many starts of the app. */
export const APP_LAUNCHES_FOR_REVIEW = 5;

interface AppRateState {
  /** Counted until the question may come. */
  appLaunchedCount: number;
  /** The answer; none before the player has given one. */
  isUserEnjoyed?: boolean;
  /** The store has been asked to show its form. */
  userRateApp?: true;
}

export const setAppLaunched = createPayloadedAction('SET_APP_LAUNCHED');
export const setUserEnjoyApp = createPayloadedAction<boolean>('SET_USER_ENJOY_APP');
export const setUserRateApp = createPayloadedAction('SET_USER_RATE_APP');
export const clearUserRate = createPayloadedAction('CLEAR_USER_RATE');

const initialState: AppRateState = {appLaunchedCount: 0};

/** Whether the player likes the app. Outlives the process. */
export const appRate = createReducer<AppRateState>(initialState, {
  [setAppLaunched.type](state) {
    if (state.appLaunchedCount <= APP_LAUNCHES_FOR_REVIEW) state.appLaunchedCount += 1;
  },
  [setUserEnjoyApp.type](state, isEnjoying: boolean) {
    state.isUserEnjoyed = isEnjoying;
  },
  [setUserRateApp.type](state) {
    state.userRateApp = true;
  },
  [clearUserRate.type]: () => initialState,
});

export const selectAppLaunchCount = (state: RootState) => state.appRate.appLaunchedCount;
export const selectIsUserEnjoyingApp = (state: RootState) => state.appRate.isUserEnjoyed;
export const selectIsUserRateApp = (state: RootState) => state.appRate.userRateApp;
