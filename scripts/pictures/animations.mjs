// The app's animations, which are 200 by 200 units large. Most of them react to the player's touch.
import {encodeAnimation} from './riv.mjs';

/**
 * Ordered from the top tier down, because the index of each color also sets the tier's position
 * and size: tier 0 is 60 wide at y -125, and tier 2 is 104 wide at y -65.
 */
const GREEN = [0x32d35a, 0x17a53b, 0x0f862d];
const [ORANGE, WHITE, GRAY, BROWN] = [0xff5500, 0xffffff, 0x484848, 0x8a5a2e];

/**
 * A single keyframe at second 0 holds the value for the whole animation. The result is an object,
 * such as `{y: [[0, 65]]}`, so that several properties can be spread into the changes of one part.
 */
const createConstant = (property, value) => ({[property]: [[0, value]]});

/** Three tiers on a trunk. The origin is at the foot, from which the tree grows and sways. */
const tree = {
  name: 'tree',
  x: 100,
  y: 180,
  parts: [
    ...GREEN.map((color, tier) => ({
      shape: 'triangle',
      color,
      y: -125 + 30 * tier,
      width: 60 + 22 * tier,
      height: 55,
    })),
    {shape: 'rectangle', color: BROWN, y: -20, width: 16, height: 40},
  ],
};

/**
 * Uses the same scale on both axes to keep the tree's proportions. The key `tree` must match the
 * name of the part.
 */
const createScaledTree = scale => ({
  changes: {tree: {...createConstant('scaleX', scale), ...createConstant('scaleY', scale)}},
});

/**
 * Starts at 1, because a star is lit if its number is at most the rating. Rating 0 is added
 * separately and lights none.
 */
const stars = [1, 2, 3, 4, 5];

/**
 * The bars differ only in name and y. Because they share x, the outer two cross in the middle when
 * both move to y 100 and turn by 45 degrees in opposite directions.
 */
const createBar = (name, y) => ({
  name,
  shape: 'rectangle',
  color: WHITE,
  x: 100,
  y,
  width: 110,
  height: 14,
});

/**
 * Each key becomes the name of a .riv file. Where `machine` has an `at` list, it holds one number
 * per animation, in the same order. The looping animations end with the values they start with, so
 * that the repetition shows no jump.
 */
export const animations = {
  tree_demo: encodeAnimation({
    size: 200,
    parts: [tree],
    animations: [createScaledTree(0.2), createScaledTree(1)],
    machine: ['number', 'input', {at: [0, 100]}],
  }),

  simple_tree_animation: encodeAnimation({
    size: 200,
    parts: [tree],
    animations: [
      {
        seconds: 4,
        changes: {
          tree: {
            rotation: [
              [0, 0],
              [1, 0.06],
              [3, -0.06],
              [4, 0],
            ],
          },
        },
      },
    ],
    machine: ['loop'],
  }),

  rocket_demo: encodeAnimation({
    size: 200,
    parts: [
      {
        name: 'rocket',
        x: 100,
        y: 95,
        parts: [
          {shape: 'ellipse', color: 0x20b9ff, y: -15, width: 18, height: 18},
          {shape: 'triangle', color: ORANGE, y: -55, width: 40, height: 34},
          {shape: 'rectangle', color: WHITE, y: -3, width: 40, height: 70},
          {shape: 'triangle', color: ORANGE, y: 22, width: 84, height: 36},
          {name: 'flame', shape: 'ellipse', color: 0xffbf00, y: 45, width: 22, height: 50},
        ],
      },
    ],
    animations: [
      {
        seconds: 1,
        changes: {
          rocket: {
            y: [
              [0, 95],
              [0.5, 85],
              [1, 95],
            ],
          },
          flame: {scaleY: [0, 0.25, 0.5, 0.75, 1].map((second, n) => [second, n % 2 ? 0.6 : 1])},
        },
      },
    ],
    machine: ['loop'],
  }),

  menu_icon: encodeAnimation({
    size: 200,
    parts: [createBar('top', 65), createBar('middle', 100), createBar('bottom', 135)],
    animations: [
      {
        changes: {
          top: {...createConstant('y', 65), ...createConstant('rotation', 0)},
          middle: createConstant('opacity', 1),
          bottom: {...createConstant('y', 135), ...createConstant('rotation', 0)},
        },
      },
      {
        changes: {
          top: {...createConstant('y', 100), ...createConstant('rotation', Math.PI / 4)},
          middle: createConstant('opacity', 0),
          bottom: {...createConstant('y', 100), ...createConstant('rotation', -Math.PI / 4)},
        },
      },
    ],
    machine: ['bool', 'Hover/Press', {mixTime: 200}],
  }),

  rating_animation: encodeAnimation({
    size: 200,
    parts: stars.flatMap(star => {
      // The centers run from x = 20 to x = 180, so with a width of 34 the row spans 3 to 197 of
      // the 200 units.
      const look = {
        shape: 'star',
        x: 20 + 40 * (star - 1),
        y: 100,
        width: 34,
        height: 34,
        path: {points: 5, innerRadius: 0.5},
      };
      // Only the colored star has a name, so the ratings change its opacity alone. Its gray twin
      // at the same place stays unchanged and shows when the colored star is transparent.
      return [
        {...look, name: `star ${star}`, color: 0xffbf00},
        {...look, color: GRAY},
      ];
    }),
    animations: [0, ...stars].map(rating => ({
      changes: Object.fromEntries(
        stars.map(star => [`star ${star}`, createConstant('opacity', star <= rating ? 1 : 0)]),
      ),
    })),
    machine: ['number', 'Number 1', {at: [0, ...stars]}],
  }),
};
