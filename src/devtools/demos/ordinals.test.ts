/*
 * Checks the ordinal suffixes, including the teens after a hundred such as 111, and the labels for
 * single and shared places.
 */
import {getBounds, ordinal_suffix_of} from './ordinals';

test('formats places as ordinals, and shared places as a range', () => {
  expect(
    [0, 1, 2, 3, 4, 11, 12, 13, 21, 22, 23, 101, 111, 112, 113].map(ordinal_suffix_of),
  ).toEqual('0th 1st 2nd 3rd 4th 11th 12th 13th 21st 22nd 23rd 101st 111th 112th 113th'.split(' '));
  expect(getBounds({left: 2, right: 2})).toBe('2nd');
  expect(getBounds({left: 3, right: 4})).toBe('3rd - 4th');
});
