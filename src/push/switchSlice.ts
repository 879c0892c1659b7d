import type {RootState} from '#/app/rootReducer';
import {createReducer} from '#/core/store/createReducer';
import {NOTIFICATIONS_TOGGLED, TOGGLE_NOTIFICATIONS} from './actions';

/**
 * Contains the player's choice until the phone and the server have processed it. Each attempt
 * creates a new object, so that the settings screen checks again whether notifications are on.
 */
export const pushSwitch = createReducer<{pendingValue?: boolean}>(
  {},
  {
    [TOGGLE_NOTIFICATIONS]: (_, pendingValue: boolean) => ({pendingValue}),
    [NOTIFICATIONS_TOGGLED]: ({pendingValue}, isSwitchResponse: boolean) =>
      isSwitchResponse ? {} : {pendingValue},
  },
);

export const selectPushSwitch = (state: RootState) => state.pushSwitch;
