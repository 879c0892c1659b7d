/*
 * Checks the drawer's resting heights and the state that follows a drag, using plain numbers
 * without rendering anything.
 */
import {getDrawerHeights, getStateAfterRelease} from './drawerHeights';

// The first row leaves 722 - 64 = 658 pixels, half of which is 329. In the third, 218 + 300 = 518
// is capped at 436. The last can't get smaller than the title bar's 72.
test.each([
  [800 - 44 - 34, 0, {half: 329, full: 658}],
  [800 - 44 - 34, 300, {half: 629, full: 658}],
  [500, 300, {half: 436, full: 436}],
  [90, 0, {half: 72, full: 72}],
])(
  'returns the heights for %d available pixels and a keyboard of %d pixels',
  (room, keyboard, heights) => expect(getDrawerHeights(room, keyboard)).toMatchObject(heights),
);

// Half is (728 - 64) / 2 = 332, until a room of 328 leaves only 264.
test("reduces the half-open height for Android's keyboard only if necessary", () =>
  expect([728, 428, 328].map(room => getDrawerHeights(room, 0, 728).half)).toEqual([
    332, 332, 264,
  ]));

test('ignores a window height that is smaller than the available height', () =>
  expect(getDrawerHeights(728, 0, 300).half).toBe(332));

// A fully open drawer follows the direction of the drag and ignores the velocity. A half-open one
// closes at velocity 0, even after an upward drag.
test.each([
  ['closed', -300, 0, 'closed'],
  ['closed', -30, -500, 'full'],
  ['closed', 30, -500, 'closed'],
  ['half', -100, 0, 'closed'],
  ['half', 100, -500, 'full'],
  ['full', -30, 500, 'full'],
  ['full', 30, -500, 'closed'],
] as const)(
  'when %s, a drag by %d pixels with a final velocity of %d leads to %s',
  (state, translation, velocity, next) =>
    expect(getStateAfterRelease(state, translation, velocity)).toBe(next),
);
