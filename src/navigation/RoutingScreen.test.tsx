import {RequestStatus} from '#/core/requests/types';
import {renderInApp} from '../../tests/renderInApp';
import {navigationRef} from './navigationService';
import {RoutingScreen} from './RoutingScreen';

test.each([
  ['while the flags are on their way', RequestStatus.Loading, 0],
  ['when no flag is on', RequestStatus.Loaded, 1],
  ['when the flags could not be loaded', RequestStatus.Failed, 1],
])('sends on to the home tab or waits: %s', (_, status, departures) => {
  const dispatch = jest.fn();
  navigationRef.current = {dispatch} as never;
  const record = {status, lastRequested: 0, error: null, result: null};
  renderInApp(<RoutingScreen />, {
    state: {featureFlagsNext: {entities: {}, requests: {getFeatureFlags: record}}},
  });
  expect(dispatch).toHaveBeenCalledTimes(departures);
});
