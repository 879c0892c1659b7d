import type {RootState} from '#/app/rootReducer';
import {createReducer} from '#/core/store/createReducer';
import {NOTIFICATIONS_TOGGLED, TOGGLE_NOTIFICATIONS} from './actions';

/**
 * What the player has asked for, while the phone and the server are still at it. It is a new record
 * whenever the pushes may have gone on or off.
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
