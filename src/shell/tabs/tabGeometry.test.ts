import {getIndicatorOffset, getTabScreenPosition} from './tabGeometry';

test('the indicator is centred over its tab, on the side from which people read', () => {
  expect([0, 1, 2, 3, 4].map(tab => getIndicatorOffset(tab, 80, false))).toEqual([
    16, 96, 176, 256, 336,
  ]);
  expect(getIndicatorOffset(2, 80, true)).toBe(-176);
});

test('screens wait on the side of their tab', () => {
  expect([0, 1, 2].map(tab => getTabScreenPosition(tab, 1, 390))).toEqual([
    {offset: -65, opacity: 0},
    {offset: 0, opacity: 1},
    {offset: 65, opacity: 0},
  ]);
});
