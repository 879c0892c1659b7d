/*
 * Checks when a list stops following new messages, by passing scroll events one after another
 * through `getNextScrollPosition`. The order matters, because each event is compared with the
 * offset and height of the previous one.
 */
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

// `[420, 1020]` is 100 away from the end and has a smaller offset, but the height has changed too,
// so the list keeps following. The next event, `[400, 1020]`, has the same height, so it counts as
// scrolling up.
test.each<[string, Scroll[], boolean]>([
  ['scrolls up', [[400, 1000]], false],
  ['scrolls up slightly', [[480, 1000]], true],
  [
    'scrolls up and back to the end',
    [
      [200, 1000],
      [500, 1000],
    ],
    true,
  ],
  [
    'scrolls up and halfway down',
    [
      [200, 1000],
      [300, 1000],
    ],
    false,
  ],
  ['receives a message', [[500, 1100]], true],
  ['receives a message while a link preview shrinks', [[420, 1020]], true],
  [
    'scrolls up after a link preview has shrunk',
    [
      [420, 1020],
      [400, 1020],
    ],
    false,
  ],
])('knows whether a user who %s follows new messages', (_, moves, isFollowing) => {
  expect(isFollowingAfter(moves)).toBe(isFollowing);
});
