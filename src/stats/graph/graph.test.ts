/*
 * Checks the axis labels and the cursor's points with small series, in which `_` is a match
 * without a value.
 */
import {prepareData} from './axis';
import {getInterpolatedArray, interpolateAt, prepareValueToShow, snapToColumn} from './series';

const QUARTERS = '1.00 0.75 0.50 0.25 0.00';
const _ = undefined;

// For 48 and 52, the axis starts at 40 and must reach 55. A quarter of 15 is 3.75, rounded down to
// 3, so the labels are 3 apart.
test.each([
  [[], '100 75 50 25 0'],
  [[57], '220 165 110 55 0'],
  [[150], '600 450 300 150 0'],
  [[0.4], QUARTERS],
  [[1], QUARTERS],
  [[0.2, 0.9], QUARTERS],
  [[12, _, 57], '60 50 40 30 20 10'],
  [[48, 52], '55 52 49 46 43 40'],
  [[0.35, 1.5], '2.3 1.9 1.5 1.1 0.7 0.3'],
  [[1.05, 1.2], '2.0 1.5 1.0 0.5 0'],
  [[0.9, 12], '16 13 10 7 4 0.9'],
  [[950, 1210], '1375 1290 1205 1120 1035 950'],
  [[7, 7], '7 6 5 4 3 2 1 0'],
  [[20, 20], '30 25 20 15 10'],
  [[-4], '0 -1 -2 -3 -4'],
  [[-0.1, 0], '0.0 -0.1'],
])('the axis for the values %j has the labels %s', (data, labels) => {
  expect(prepareData([{data}]).steps.join(' ')).toBe(labels);
});

test('the cursor skips gaps or interpolates between values', () => {
  const data = [_, 2, _, _, 8, _];
  expect(getInterpolatedArray(data).interpolatedArr).toEqual([_, 2, 4, 6, 8, _]);
  // Column 2 is empty, so the point in column 1 stays selected.
  expect(snapToColumn(data, 2.5, snapToColumn(data, 1.9))).toEqual({column: 1, value: 2});
  expect(snapToColumn(data, 0)?.value).toBe(8);
  // Positions 0 and 9 are clamped to columns 1 and 4. Position 2.5 lies halfway between 4 and 6.
  expect([0, 2.5, 9].map(at => interpolateAt(data, at)?.value)).toEqual([2, 5, 8]);
  expect(interpolateAt([_], 0)).toBeUndefined();
  expect([6, 12.36].map(value => prepareValueToShow(value, false))).toEqual(['6.00', '12.4']);
  expect(prepareValueToShow(1523.77, true)).toBe('1523');
});
