/*
 * Runs the app state and connectivity sagas outside a store and checks which actions they dispatch
 * for simulated system reports. `follow` replaces the platform's subscription method, starts the
 * saga, sends the reports and cancels it.
 */
import {runSaga, type Saga, stdChannel} from 'redux-saga';
import {appState} from '#/platform/appState';
import {connectivity} from '#/platform/connectivity';
import {splashScreen} from '#/platform/splashScreen';
import {appStateSaga} from './appState';
import {internetConnectionSaga} from './connectivity';

/** Returns the types of the actions that a saga dispatches for the given system reports. */
function follow<T>(
  worker: Saga,
  reports: T[],
  source: {[method: string]: unknown},
  method: string,
  appInitialized = false,
) {
  let report: (value: T) => void = () => {};
  const stop = jest.fn();
  source[method] = (listener: typeof report) => {
    report = listener;
    return stop;
  };
  const types: string[] = [];
  const channel = stdChannel();
  // Actions are also put back into the channel, as the store's middleware would do. Otherwise
  // `takeLatest` in `appStateSaga` wouldn't see the saga's own actions.
  const dispatch = (action: {type: string}) => {
    types.push(action.type);
    channel.put(action);
  };
  const task = runSaga({channel, dispatch, getState: () => ({init: {appInitialized}})}, worker);
  // The saga subscribes synchronously when it starts, so `report` is already the real listener
  // here.
  for (const value of reports) report(value);
  // Cancelling the saga must also unsubscribe from the platform, exactly once.
  task.cancel();
  expect(stop).toHaveBeenCalledTimes(1);
  return types;
}

test('dispatches every network change, and treats an unknown state as offline', () => {
  const reports = [true, true, null, false];
  expect(follow(internetConnectionSaga, reports, connectivity, 'onChange')).toEqual([
    'ONLINE',
    'ONLINE',
    'OFFLINE',
    'OFFLINE',
  ]);
});

test('dispatches every known app state', () => {
  // 'extension' has no action, so three actions are expected for four reports.
  const reports = ['inactive', 'background', 'extension', 'active'];
  expect(follow(appStateSaga, reports, appState, 'onChange')).toEqual([
    'APP_STATE_INACTIVE',
    'APP_STATE_BACKGROUND',
    'APP_STATE_ACTIVE',
  ]);
});

test('hides the splash screen when an initialized app becomes active', () => {
  const hide = jest.spyOn(splashScreen, 'hide');
  follow(appStateSaga, ['active'], appState, 'onChange');
  expect(hide).not.toHaveBeenCalled();
  follow(appStateSaga, ['active'], appState, 'onChange', true);
  expect(hide).toHaveBeenCalledTimes(1);
});
