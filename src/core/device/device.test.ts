import {runSaga, type Saga} from 'redux-saga';
import {appState} from '#/platform/appState';
import {connectivity} from '#/platform/connectivity';
import {appStateSaga} from './appState';
import {internetConnectionSaga} from './connectivity';

/** The types of the actions that a worker makes of what the phone reports. */
function follow<T>(
  worker: Saga,
  reports: T[],
  source: {[method: string]: unknown},
  method: string,
) {
  let report: (value: T) => void = () => {};
  const stop = jest.fn();
  source[method] = (listener: typeof report) => {
    report = listener;
    return stop;
  };
  const types: string[] = [];
  const task = runSaga({dispatch: ({type}: {type: string}) => types.push(type)}, worker);
  for (const value of reports) report(value);
  task.cancel();
  expect(stop).toHaveBeenCalledTimes(1);
  return types;
}

test('every report of the network becomes an action; one that does not know counts as offline', () => {
  const reports = [true, true, null, false];
  expect(follow(internetConnectionSaga, reports, connectivity, 'onReport')).toEqual([
    'ONLINE',
    'ONLINE',
    'OFFLINE',
    'OFFLINE',
  ]);
});

test('every known state of the app becomes an action', () => {
  const reports = ['inactive', 'background', 'extension', 'active'];
  expect(follow(appStateSaga, reports, appState, 'onChange')).toEqual([
    'APP_STATE_INACTIVE',
    'APP_STATE_BACKGROUND',
    'APP_STATE_ACTIVE',
  ]);
});
