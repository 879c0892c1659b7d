/*
 * Checks that country codes match in either case, and that codes without a flag, or no code at
 * all, give the fallback in the default size.
 */
import {render, screen} from '@testing-library/react-native';
import {countryFlags} from './countryFlags';
import {Flag} from './Flag';

test.each([
  ['gb', countryFlags.GB],
  ['GB', countryFlags.GB],
  ['SA', countryFlags.SA],
  ['EU', countryFlags.FALLBACK],
  ['BL', countryFlags.FALLBACK],
  ['', countryFlags.FALLBACK],
  [undefined, countryFlags.FALLBACK],
])('shows the flag for the country code %p', (country, flag) => {
  render(<Flag country={country} />);
  expect(screen.toJSON()).toMatchObject({
    props: {source: flag, style: {width: 24, height: 16}},
  });
});
