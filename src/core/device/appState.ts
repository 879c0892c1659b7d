/*
 * Turns the platform's app state reports into store actions, and hides the splash screen when an
 * initialized app becomes active. Reports enter through an event channel, are translated by a
 * lookup table and are dispatched by `putFromChannel`. `activeWorker` reacts to the dispatched
 * action rather than to the report itself.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {eventChannel} from 'redux-saga';
import {call, takeLatest} from 'redux-saga/effects';
import logger from '#/core/log/logger';
import {createPayloadedAction} from '#/core/store/createReducer';
import {select} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {putFromChannel} from '#/core/workers/putFromChannel';
import {appState} from '#/platform/appState';
import {splashScreen} from '#/platform/splashScreen';
import {selectIsAppInitialized} from './init';

export const APP_STATE_ACTIVE = 'APP_STATE_ACTIVE';
export const APP_STATE_BACKGROUND = 'APP_STATE_BACKGROUND';
export const APP_STATE_INACTIVE = 'APP_STATE_INACTIVE';
export const APP_STATE_UNKNOWN = 'APP_STATE_UNKNOWN';

export const appStateActive = createPayloadedAction(APP_STATE_ACTIVE);
export const appStateBackground = createPayloadedAction(APP_STATE_BACKGROUND);
export const appStateInactive = createPayloadedAction(APP_STATE_INACTIVE);
export const appStateUnknown = createPayloadedAction(APP_STATE_UNKNOWN);

const ACTION_CREATORS = new Map([
  ['active', appStateActive],
  ['background', appStateBackground],
  ['inactive', appStateInactive],
  ['unknown', appStateUnknown],
]);

/**
 * The function returned by `appState.onChange` becomes the channel's unsubscribe function, so
 * closing the channel also ends the platform subscription.
 */
const createAppStateChannel = () =>
  eventChannel<UnknownAction>(emit =>
    appState.onChange(state => {
      // A state without an entry in the map is logged and dropped, so it never reaches the store.
      const createAction = ACTION_CREATORS.get(state);
      if (createAction) emit(createAction());
      else logger.error('Undocumented AppState encountered');
    }),
  );

/** Runs whenever the app moves to the foreground. */
function* activeWorker(): Generator {
  // Android also reports "active" during startup. Keep the splash screen until there is content.
  if (yield* select(selectIsAppInitialized)) yield call(splashScreen.hide);
}

/** Dispatches an action whenever the app moves to the foreground or the background. */
export function* appStateSaga(): Generator {
  // `takeLatest` doesn't block, so it comes first. If the channel were forwarded before this
  // listener existed, an early "active" could be dispatched without anyone reacting to it.
  yield takeLatest(APP_STATE_ACTIVE, isolateErrors(activeWorker));
  yield* putFromChannel(createAppStateChannel());
}
