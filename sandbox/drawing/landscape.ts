/*
 * Composes a scene of sky, sun, clouds and land as SVG elements that the caller still has to wrap.
 * Choices missing from the scenery are thrown first, and the parts are then built from the
 * farthest to the nearest, each throwing the same dice. The land functions supply open outlines,
 * and the layer code adds the start, the bottom edge and the fill. Changing the number or order of
 * throws therefore alters the scene for a given seed.
 */
import type {Dice} from './dice';
import {fade, glow, glyph, mix, type Size, times} from './svg';

/** The sky from its top to the horizon, the sun, and the nearest land. */
const LIGHTS = {
  ember: ['#2a0f2e', '#b5322e', '#ff9a3c', '#fff0c2', '#170812'],
  dusk: ['#17153f', '#7a3480', '#ff8f70', '#ffe9d0', '#0f0c26'],
  neon: ['#0c0632', '#5b1a9c', '#ff4fa3', '#ffe27a', '#090420'],
  polar: ['#04122b', '#0f5271', '#7de3cf', '#f0fffb', '#03101d'],
  dawn: ['#1f4e79', '#6fa3b8', '#ffd9a8', '#fffaf0', '#10243a'],
  desert: ['#1c5468', '#d98f5c', '#ffd37f', '#fffbe6', '#3a1614'],
  moss: ['#0b2a2e', '#3d7d62', '#e3e69a', '#fffde3', '#071a18'],
  frost: ['#0b1437', '#34539c', '#b9d4ff', '#ffffff', '#0a1029'],
} as const;

/** The outline of one layer of land that stands on `base` and rises by up to `rise`. */
type Land = (dice: Dice, width: number, base: number, rise: number) => string;

/** A line that is broken again and again, each time less. */
function ridge(dice: Dice, width: number, base: number, rise: number, roughness: number) {
  // One slope is about 2.2 times as wide as the rise. A width of 1200 with a rise of 135 gives 4
  // slopes and so 5 heights.
  const peaks = Math.max(2, Math.round(width / rise / 2.2));
  const first = Math.round(dice.between(0, 2));
  let heights = Array.from({length: peaks + 1}, (_, i) =>
    (i + first) % 2 ? dice.between(0.55, 1) : dice.between(0, 0.3),
  );
  // Existing points stay where they are and only new midpoints are shifted, at first by up to 0.2,
  // then 0.104, then about 0.054 with a roughness of 0.52. Five heights grow to 129 in five
  // rounds.
  for (let jolt = 0.2; heights.length < 90; jolt *= roughness) {
    heights = heights.flatMap((height, i, all) => {
      const next = all[i + 1];
      return next === undefined
        ? height
        : [height, (height + next) / 2 + dice.between(-jolt, jolt)];
    });
  }
  // SVG counts y downwards, so a greater height means a smaller y.
  return heights.map((height, i) => ({
    x: (i * width) / (heights.length - 1),
    y: base - height * rise,
  }));
}

const through = (points: {x: number; y: number}[]) => points.map(({x, y}) => `L${x} ${y}`).join('');

/**
 * The keys are also the choices for a random land, so a new or moved entry changes what existing
 * seeds show.
 */
const LANDS = {
  peaks: (dice, width, base, rise) => through(ridge(dice, width, base, rise, 0.52)),
  dunes(dice, width, base, rise) {
    const [shift, length] = [dice.between(0, 7), dice.between(2, 3.4) * rise];
    const height = (x: number) => Math.sin(shift + x / length) + Math.sin((2.3 * x) / length) / 3;
    // It takes 101 points to make 100 steps, so that the line reaches the right edge.
    return times(
      101,
      i => `L${(i * width) / 100} ${base - (1 + height((i * width) / 100)) * rise * 0.25}`,
    );
  },
  forest(dice, width, base, rise) {
    const shift = dice.between(0, 7);
    let path = '';
    for (let x = -20; x < width + 20; x += (dice.between(0.6, 1.3) * base ** 2) / rise / 70) {
      const ground = base - Math.sin(shift + x / rise / 2) * rise * 0.16;
      const tall = (dice.between(0.5, 1) * base ** 2) / rise / 22;
      // Returns the lower and the upper corner of one tier on one side. The upper corner of the
      // last tier has no width left and forms the tip.
      const tier = (i: number, side: number) => [
        {x: x + (side * tall * (5 - i)) / 19, y: ground - (tall * i) / 5},
        {x: x + (side * tall * (4 - i)) / 38, y: ground - (tall * (i + 1)) / 5},
      ];
      const flank = (side: number) => [0, 1, 2, 3, 4].flatMap(i => tier(i, side));
      path += through([...flank(-1), ...flank(1).reverse()]);
    }
    return path;
  },
  city(dice, width, base, rise) {
    let path = '';
    // The loop has no step of its own because each building moves x on by its random width. This
    // ends only if the rise is above zero.
    for (let x = 0; x < width; ) {
      const [wide, top] = [
        dice.between(0.14, 0.34) * rise,
        base - dice.between(0.3, 1) ** 2 * rise,
      ];
      const mast = dice.between(0, 1) < 0.25 ? rise / 7 : 0;
      // The line first goes up or down the wall to the new roof, then to its middle, around a mast
      // 2 wide, and on to the right corner. Without a mast, the roof stays flat.
      path += `L${x} ${top}h${wide / 2 - 1}v${-mast}h2v${mast}H${x + wide}`;
      x += wide;
    }
    return path;
  },
} satisfies Record<string, Land>;

export interface Scenery {
  light?: keyof typeof LIGHTS;
  land?: keyof typeof LANDS;
  /** A lake lies before the land. */
  hasWater?: boolean;
  /** A glyph that stands in the foreground. */
  landmark?: string;
  /** Where the sun stands, as a share of the width. */
  sunAt?: number;
}

/**
 * Object.keys is typed as plain strings. The cast holds for the tables here because they have no
 * keys beyond their type.
 */
const keysOf = <T extends object>(table: T) => Object.keys(table) as (keyof T)[];
const LAYERS = 5;

/** Layers of land under a low sun. What the scenery leaves open is left to the dice. */
export function landscape(dice: Dice, {width, height}: Size, scenery: Scenery = {}): string {
  // A default is thrown only if its option is missing, so setting the light also shifts the throws
  // that follow.
  const {light = dice.pick(keysOf(LIGHTS)), land = dice.pick(keysOf(LANDS)), landmark} = scenery;
  const {hasWater = !landmark && dice.between(0, 1) < 0.35, sunAt = dice.between(0.25, 0.75)} =
    scenery;
  const [zenith, sky, horizon, sun, near] = LIGHTS[light];
  // Measuring by the shorter side keeps the sun and the mountains in proportion in both wide and
  // tall pictures.
  const unit = Math.min(width, height);
  const [sunX, sunY, shore] = [width * sunAt, height * 0.4, height * 0.76];

  const star = () =>
    `<circle cx="${dice.between(0, width)}" cy="${dice.between(0, 1) ** 2 * height * 0.4}"
      r="${dice.between(0.5, 1.4)}" fill="#fff" opacity="${dice.between(0.15, 0.8)}"/>`;
  const streak = (x: number, y: number, length: number, thick: number, opacity: number) =>
    `<rect x="${x - length / 2}" y="${y}" width="${length}" height="${thick}" rx="${thick / 2}"
      fill="${mix(horizon, sun, 0.5)}" opacity="${opacity}"/>`;
  const cloud = () =>
    streak(
      dice.between(0, width),
      dice.between(0.18, 0.45) * height,
      dice.between(0.2, 0.6) * unit,
      unit / 55,
      0.14,
    );
  const layer = (i: number) => {
    // Runs from 0.2 for the farthest layer to 1 for the nearest. The weight of the nearest land's
    // color thus grows from about 0.12 to 1, while the weight of the mist falls from 0.32 to 0.
    const nearness = (i + 1) / LAYERS;
    const color = mix(mix(horizon, sky, Math.min(1, 0.35 + nearness)), near, nearness ** 1.3);
    const base = height * (0.6 + i * (hasWater ? 0.04 : 0.09));
    // Mountains close every view.
    const outline = LANDS[i === 0 || (i === 1 && land === 'forest') ? 'peaks' : land];
    const mist = mix(color, horizon, 0.4 * (1 - nearness));
    // The gradient needs its own id per layer, or the layers would share one fill. The shape
    // starts and ends 30 outside the picture, which keeps its sides out of view.
    return `${fade(`land${i}`, color, mist, mist)}<path fill="url(#land${i})"
      d="M-30 ${height}${outline(dice, width, base, unit * (0.27 - i * 0.025))}H${width + 30}V${height}z"/>`;
  };
  const ripple = (i: number) =>
    streak(
      sunX + dice.between(-1, 1) * i * 4,
      shore + ((i + 0.6) * (height - shore)) / 12,
      dice.between(0.1, 0.3 + i / 40) * unit,
      unit / 170,
      0.7 - i / 20,
    );
  // The lake is painted over the land from the shore down, and the ripples lie on top of it.
  const lake = () =>
    `${fade('lake', mix(horizon, sky, 0.55), mix(zenith, near, 0.3))}
    <rect y="${shore}" width="${width}" height="${height}" fill="${near}"/>
    <rect y="${shore}" width="${width}" height="${height - shore}" fill="url(#lake)"/>${times(11, ripple)}`;
  // The ellipse is a hill whose top lies at 0.87 of the height. It comes after the glyph and so
  // hides whatever reaches further down.
  const standing = (name: string) => {
    const x = width * (sunAt > 0.5 ? 0.3 : 0.7);
    return `${glyph(name, x, height * 0.9 - unit * 0.27, unit * 0.62, near)}
      <ellipse cx="${x}" cy="${height * 1.04}" rx="${width * 0.5}" ry="${height * 0.17}" fill="${near}"/>`;
  };

  // With a landmark, the two nearest layers are left out, which keeps the foreground free for the
  // hill.
  return [
    fade('sky', zenith, sky, horizon),
    `<rect width="${width}" height="${height * 0.66}" fill="url(#sky)"/>`,
    times(70, star),
    glow('sun', sun, sunX, sunY, unit * 0.6),
    `<circle cx="${sunX}" cy="${sunY}" r="${unit * 0.12}" fill="${sun}"/>`,
    times(7, cloud),
    times(landmark ? LAYERS - 2 : LAYERS, layer),
    hasWater ? lake() : '',
    landmark ? standing(landmark) : '',
  ].join('');
}
