import {getDrawerHeights, getStateAfterRelease} from './drawerHeights';

test.each([
  [800 - 44 - 34, 0, {half: 329, full: 658}],
  [800 - 44 - 34, 300, {half: 629, full: 658}],
  [500, 300, {half: 436, full: 436}],
  [90, 0, {half: 72, full: 72}],
])('with %d px of room and a keyboard of %d', (room, keyboard, heights) =>
  expect(getDrawerHeights(room, keyboard)).toMatchObject(heights),
);

test('Android’s keyboard takes its height from the room, and from the half drawer only what it must', () =>
  expect([728, 428, 328].map(room => getDrawerHeights(room, 0, 728).half)).toEqual([
    332, 332, 264,
  ]));

test('half is never less than half of the room, whatever height the window is said to have', () =>
  expect(getDrawerHeights(728, 0, 300).half).toBe(332));

test.each([
  ['closed', -300, 0, 'closed'],
  ['closed', -30, -500, 'full'],
  ['closed', 30, -500, 'closed'],
  ['half', -100, 0, 'closed'],
  ['half', 100, -500, 'full'],
  ['full', -30, 500, 'full'],
  ['full', 30, -500, 'closed'],
] as const)('from %s, dragged %d and let go at %d: %s', (state, translation, velocity, next) =>
  expect(getStateAfterRelease(state, translation, velocity)).toBe(next),
);
