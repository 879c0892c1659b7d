/*
 * Checks that the routing screen leaves exactly once when the flag request has ended, whether it
 * succeeded or failed, and stays while it is loading.
 */
import {createEntitiesState} from '#/core/requests/createDomain';
import {RequestStatus} from '#/core/requests/types';
import {renderInApp} from '../../tests/renderInApp';
import {navigationRef} from './navigationService';
import {RoutingScreen} from './RoutingScreen';

test.each([
  ['waits while the flags are loading', RequestStatus.Loading, 0],
  ['opens the Home tab if no flag is enabled', RequestStatus.Loaded, 1],
  ["opens the Home tab if the flags couldn't be loaded", RequestStatus.Failed, 1],
])('%s', (_, status, departures) => {
  const dispatch = jest.fn();
  // Navigation goes through this shared ref, so a fake `dispatch` counts the departures without a
  // real navigator.
  navigationRef.current = {dispatch} as never;
  const record = {status, lastRequested: 0, error: null, result: null};
  renderInApp(<RoutingScreen />, {
    state: {featureFlagsNext: {...createEntitiesState(), requests: {getFeatureFlags: record}}},
  });
  expect(dispatch).toHaveBeenCalledTimes(departures);
});
