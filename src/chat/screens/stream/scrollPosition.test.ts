import {
  getNextScrollPosition,
  INITIAL_SCROLL_POSITION,
  type ScrollPosition,
} from './scrollPosition';

type Scroll = [offset: number, height: number];

/** Starts at the end of a list that is 1000 high, in a view that is 500 high. */
const isFollowingAfter = (moves: Scroll[]) =>
  moves.reduce<ScrollPosition>(
    (position, [y, height]) =>
      getNextScrollPosition(position, {
        contentOffset: {x: 0, y},
        contentSize: {width: 390, height},
        layoutMeasurement: {width: 390, height: 500},
      }),
    {...INITIAL_SCROLL_POSITION, offset: 500, height: 1000},
  ).isFollowingNewest;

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
  expect(isFollowingAfter(moves)).toBe(isFollowing);
});
