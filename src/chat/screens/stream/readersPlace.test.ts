/*
 * Replays scroll events through `afterMove` and checks whether the reader still follows the newest
 * message. Each event builds on the position that the one before has returned.
 */
import {AT_THE_END, afterMove, type ScrollPosition} from './readersPlace';

type Scroll = [offset: number, height: number];

/** In a view 500 high, from the end of 1000. */
const follow = (moves: Scroll[]) =>
  moves.reduce<ScrollPosition>(
    (place, [y, height]) =>
      afterMove(place, {
        contentOffset: {x: 0, y},
        contentSize: {width: 390, height},
        layoutMeasurement: {width: 390, height: 500},
      }),
    {...AT_THE_END, offset: 500, height: 1000},
  ).isFollowing;

// The distance from the end is the height minus 500 minus the offset. It is 20 for a hair, which
// counts as near, and 100 for `[400, 1000]`, which doesn't.
test.each<[string, Scroll[], boolean]>([
  ['scrolls up', [[400, 1000]], false],
  ['scrolls up by a hair', [[480, 1000]], true],
  [
    'scrolls up and down again',
    [
      [200, 1000],
      [500, 1000],
    ],
    true,
  ],
  [
    'scrolls down, not to the end',
    [
      [200, 1000],
      [300, 1000],
    ],
    false,
  ],
  ['gets a message', [[500, 1100]], true],
  ['gets one while a card above shrinks', [[420, 1020]], true],
  [
    'scrolls up after that',
    [
      [420, 1020],
      [400, 1020],
    ],
    false,
  ],
])('who %s: %j', (_, moves, isFollowing) => {
  expect(follow(moves)).toBe(isFollowing);
});
