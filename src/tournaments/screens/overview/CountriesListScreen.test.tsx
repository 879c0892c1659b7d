/*
 * Checks that the list of countries recovers through its retry button after a failed request.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import {AxiosError} from 'axios';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../../tests/renderInApp';
import {CountriesList} from './CountriesListScreen';

test('offers to retry if the countries could not be loaded', async () => {
  let status = 400;
  zelvanApi.setAdapter(async config => {
    const data = {payload: {id: 'c', joinChecks: {whitelistGeoCountries: ['BR']}}};
    const response = {status, data, statusText: '', headers: {}, config};
    // A custom adapter has to reject by itself, because Axios leaves the check of the status code
    // to the adapter.
    if (status === 400) throw new AxiosError('', '', config, {}, response);
    return response;
  });
  const params = {championshipId: 'c'};
  renderInApp(<CountriesList {...({route: {params}} as ScreenProps<'CountriesList'>)} />);
  const retry = await screen.findByText('Retry');
  // The status must change before the press, so that the repeated request succeeds.
  status = 200;
  fireEvent.press(retry);
  expect(await screen.findByText('Brazil')).toBeOnTheScreen();
});
