/*
 * Renders the hook's result as text against a fixed store state, to check which of the user's two
 * countries the restriction message names.
 */
import {configureStore} from '@reduxjs/toolkit';
import {screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {render} from '#/ui/testing/render';
import {useRestriction} from './useRestriction';

const Notice = () => <Text>{useRestriction('cup')}</Text>;

test.each([
  [true, 'Germany'],
  [false, 'France'],
])('with checkGeoLocation %s, the notice names %s', (checkGeoLocation, country) => {
  // The whitelist holds only Brazil, so both Germany and France fail. The birth year 1990
  // satisfies the minimum age of 18, which leaves the country as the sole reason.
  const joinChecks = {checkGeoLocation, minAge: 18, whitelistGeoCountries: ['BR']};
  const state = {
    session: {
      guid: 'me',
      country: 'fr',
      geolocation: {country_code: 'DE'},
      birthdate: {year: 1990, month: 1, date: 1},
    },
    championship: {entities: {cup: {sensitive: true, joinChecks}}},
  };
  render(
    <Provider store={configureStore({reducer: () => state})}>
      <Notice />
    </Provider>,
  );
  expect(screen.getByText(`This tournament is not accessible from ${country}`)).toBeTruthy();
});
