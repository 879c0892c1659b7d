/*
 * Checks the numbers behind the cover's movement first, by calling `getCoverTransform` directly,
 * and then what the component draws with and without a picture.
 */
import {screen} from '@testing-library/react-native';
import type {SharedValue} from 'react-native-reanimated';
import {render} from '#/ui/testing/render';
import {EntityCoverImage} from './EntityCoverImage';
import {getCoverTransform} from './getCoverTransform';

// Each row holds the scroll offset, fade, scale and translateY. At -60, the scale is 1 + 60 / 600
// = 1.1, the shift is -60 / 1.2 = -50, and the fade is clamped to 0.
test.each([
  [-120, 0, 1.2, -100],
  [-60, 0, 1.1, -50],
  [-30, 0, 1.05, -25],
  [0, 0, 1, 0],
  [60, 0.5, 1, 50],
  [240, 1, 1, 200],
])(
  'fades, scales and moves the cover at a scroll offset of %d',
  (scroll, fade, scale, translateY) => {
    const transform = getCoverTransform(scroll);
    // Rounding to three decimals keeps floating-point errors from failing the comparison.
    expect([transform.fade, transform.scale, transform.translateY].map(n => n.toFixed(3))).toEqual(
      [fade, scale, translateY].map(n => n.toFixed(3)),
    );
  },
);

test('shows an image, or only the background color if there is none', () => {
  const scroll = {get: () => 0, value: 0} as SharedValue<number>;
  const source = {uri: 'https://cdn.example/cover.png'};
  const getOutput = () => JSON.stringify(screen.toJSON());
  render(<EntityCoverImage scrollAnimatedValue={scroll} solidColor="#123456" />);
  expect(getOutput()).toContain('#123456');
  expect(getOutput()).not.toContain('ExpoImage');
  screen.rerender(<EntityCoverImage scrollAnimatedValue={scroll} source={source} />);
  expect(getOutput()).toContain(source.uri);
});
