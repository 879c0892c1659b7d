/*
 * Checks the tab bar's geometry with round widths.
 */
import {getIndicatorOffset, getTabScreenPosition} from './tabGeometry';

test('centers the indicator over its tab, also in right-to-left layouts', () => {
  // The line covers 0.6 of 80, which leaves 32, so it starts 16 after the tab's edge.
  expect([0, 1, 2, 3, 4].map(tab => getIndicatorOffset(tab, 80, false))).toEqual([
    16, 96, 176, 256, 336,
  ]);
  expect(getIndicatorOffset(2, 80, true)).toBe(-176);
});

test('places hidden screens on the side of their tab', () => {
  expect([0, 1, 2].map(tab => getTabScreenPosition(tab, 1, 390))).toEqual([
    {offset: -65, opacity: 0},
    {offset: 0, opacity: 1},
    {offset: 65, opacity: 0},
  ]);
});
