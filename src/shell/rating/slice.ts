import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction, createReducer} from '#/core/store/createReducer';

/** Players are asked for feedback once they have launched the app more often than this. */
export const APP_LAUNCHES_FOR_REVIEW = 5;

interface AppRateState {
  /** The number of launches, which stops growing once the player can be asked for feedback. */
  appLaunchedCount: number;
  /** Whether the player likes the app, or undefined if the player hasn't answered yet. */
  isUserEnjoyed?: boolean;
  /** Set after the app has asked the store to show its review form. */
  userRateApp?: true;
}

export const setAppLaunched = createPayloadedAction('SET_APP_LAUNCHED');
export const setUserEnjoyApp = createPayloadedAction<boolean>('SET_USER_ENJOY_APP');
export const setUserRateApp = createPayloadedAction('SET_USER_RATE_APP');
export const clearUserRate = createPayloadedAction('CLEAR_USER_RATE');

const initialState: AppRateState = {appLaunchedCount: 0};

/** Determines when the app asks for a review. This slice is stored on the phone. */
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
