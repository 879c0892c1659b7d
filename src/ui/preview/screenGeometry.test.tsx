/*
 * Checks the orientation and tablet rules with fixed screens, and then the hook that follows
 * changes of the real dimensions.
 */
import {act, renderHook} from '@testing-library/react-native';
import {Dimensions} from 'react-native';
import {isLandscape, isPortrait, isTablet} from './screenGeometry';
import {useOrientation} from './useOrientation';

test.each([
  [
    {width: 390, height: 844, scale: 3},
    {upright: true, wide: false, tablet: true},
  ],
  [
    {width: 360, height: 640, scale: 2},
    {upright: true, wide: false, tablet: false},
  ],
  [
    {width: 1000, height: 600, scale: 1},
    {upright: false, wide: true, tablet: true},
  ],
  [
    {width: 500, height: 500, scale: 1},
    {upright: true, wide: true, tablet: false},
  ],
])('detects the orientation and size of a screen of %j', (screen, expected) => {
  // Tablets are recognized by the longer side in physical pixels: 640 × 2 = 1280 is below 1900,
  // while 1000 × 1 just reaches the limit of 1000 for low densities.
  expect({
    upright: isPortrait(screen),
    wide: isLandscape(screen),
    tablet: isTablet(screen),
  }).toEqual(expected);
});

test('reports portrait until the dimensions of the screen change', () => {
  const turned = {width: 844, height: 390, scale: 3, fontScale: 1};
  const {result} = renderHook(useOrientation);
  expect(result.current).toBe('portrait');
  // `Dimensions.set` notifies the hook's listener, which updates state, hence `act`.
  act(() => Dimensions.set({window: turned, screen: turned}));
  expect(result.current).toBe('landscape');
});
