/*
 * Checks details of the display components that are easy to break unnoticed: rounding, conditional
 * styles and omitted children. The tests read flattened styles or the rendered tree rather than
 * comparing whole snapshots.
 */
import {screen} from '@testing-library/react-native';
import {StyleSheet} from 'react-native';
import {render} from '#/ui/testing/render';
import AspectRatioView from './AspectRatioView';
import Author from './Author';
import {DataTableCell} from './DataTable';
import StatsItem from './StatsItem';

/**
 * Merges nested style arrays into one object, in which later styles win.
 */
const getStyle = (testID: string) => StyleSheet.flatten(screen.getByTestId(testID).props.style);

// 2.25 and 2.75 are stored exactly, and `toFixed` rounds such ties up, to 2.3 and 2.8.
test.each([
  [16 / 9, 1.8],
  [4 / 3, 1.3],
  [2.25, 2.3],
  [2.75, 2.8],
  [1, 1],
  // 1.15 is stored as a slightly smaller number, so it is rounded down.
  [1.15, 1.1],
])('rounds an aspect ratio of %d to %d', (ratio, expected) => {
  render(<AspectRatioView ratio={ratio} testID="box" />);
  expect(getStyle('box').aspectRatio).toBe(expected);
});

test('only gives title cells a background color', () => {
  render(<DataTableCell testID="cell" variant="title" />);
  expect(getStyle('cell')).toMatchObject({backgroundColor: '#1f1f1f', paddingStart: 16});
  screen.rerender(<DataTableCell testID="cell" />);
  expect(getStyle('cell').backgroundColor).toBeUndefined();
});

test('uses a different text style for each line of a statistic', () => {
  render(<StatsItem overline="Last 20" title="ELO" subtitle="1,549" />);
  const getTextStyle = (text: string) => {
    const {fontSize, fontWeight} = StyleSheet.flatten(screen.getByText(text).props.style);
    return `${fontSize} ${fontWeight}`;
  };
  expect(['Last 20', 'ELO', '1,549'].map(getTextStyle)).toEqual([
    '10 normal',
    '14 bold',
    '14 normal',
  ]);
});

test('omits the second line and the verified icon of an author if they are missing', () => {
  render(<Author title="Ann" subtext="" />);
  // `toMatchObject` ignores extra props but needs arrays of equal length, so each `{}` stands for
  // exactly one child. Here these are the avatar's holder and, inside the title row, the name. An
  // empty `subtext` must not add a line.
  expect(screen.toJSON()).toMatchObject({children: [{}, {children: [{children: [{}]}]}]});
  screen.rerender(<Author title="Ann" subtext="2 h" verified />);
  expect(screen.toJSON()).toMatchObject({children: [{}, {children: [{children: [{}, {}]}, {}]}]});
});
