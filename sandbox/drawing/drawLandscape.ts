/*
 * Paints a landscape as a string of SVG elements, without the enclosing svg tag. It first settles
 * the options, then derives the positions of sun and shore from the size, and finally joins the
 * parts from back to front. Each layer of land gets its outline from a function in a table, which
 * returns only the line from left to right, and the layer closes it to a shape. All parts share
 * one generator, so an extra or moved draw changes everything drawn after it.
 */
import type {SeededRandom} from './SeededRandom';
import {createLinearGradient, drawGlow, drawGlyph, mixColors, repeat, type Size} from './svg';

/** The colors of the upper sky, the lower sky, the horizon, the sun and the nearest land. */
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

/** Draws the outline of one layer of land, which rises from `base` by up to `rise`. */
type DrawOutline = (random: SeededRandom, width: number, base: number, rise: number) => string;

/** Creates a mountain ridge. Each step adds points in between, with smaller random shifts. */
function createRidge(
  random: SeededRandom,
  width: number,
  base: number,
  rise: number,
  roughness: number,
) {
  // For a 600 by 800 picture, the farthest rise is 162, and 600 / 162 / 2.2 rounds to 2. At least
  // 2 keeps a peak or valley in the middle.
  const peaks = Math.max(2, Math.round(width / rise / 2.2));
  // Gives 0, 1 or 2, where 1 is as likely as the other two together, so the ridge starts high or
  // low with equal chance.
  const start = Math.round(random.between(0, 2));
  // Peaks and valleys alternate.
  let heights = Array.from({length: peaks + 1}, (_, i) =>
    (start + i) % 2 ? random.between(0.55, 1) : random.between(0, 0.3),
  );
  // Each pass turns n heights into 2n - 1, so 3 become 5, 9, 17, 33, 65 and then 129, where the
  // loop ends.
  for (let maxOffset = 0.2; heights.length < 90; maxOffset *= roughness) {
    heights = heights.flatMap((height, i, previousHeights) => {
      const next = previousHeights[i + 1];
      return next === undefined
        ? height
        : [height, (height + next) / 2 + random.between(-maxOffset, maxOffset)];
    });
  }
  return heights.map((height, i) => ({
    x: (i * width) / (heights.length - 1),
    y: base - height * rise,
  }));
}

/**
 * Has no starting point of its own, so the caller must put an M command before it.
 */
const toSvgPath = (points: {x: number; y: number}[]) =>
  points.map(({x, y}) => `L${x} ${y}`).join('');

const LANDS = {
  peaks: (random, width, base, rise) => toSvgPath(createRidge(random, width, base, rise, 0.52)),
  dunes(random, width, base, rise) {
    const [shift, length] = [random.between(0, 7), random.between(2, 3.4) * rise];
    // The sum stays within 4/3 of zero, so the dunes reach at most about 0.58 of the rise.
    const height = (x: number) => Math.sin(shift + x / length) + Math.sin((2.3 * x) / length) / 3;
    return repeat(
      101,
      i => `L${(i * width) / 100} ${base - (1 + height((i * width) / 100)) * rise * 0.25}`,
    );
  },
  forest(random, width, base, rise) {
    const shift = random.between(0, 7);
    let path = '';
    // Starts and ends outside the picture, so that trees at the edges are cut off instead of
    // leaving gaps. Nearer layers have a larger base and a smaller rise, which makes their trees
    // taller and further apart.
    for (let x = -20; x < width + 20; x += (random.between(0.6, 1.3) * base ** 2) / rise / 70) {
      const ground = base - Math.sin(shift + x / rise / 2) * rise * 0.16;
      const tall = (random.between(0.5, 1) * base ** 2) / rise / 22;
      // For a tree 95 tall, the lowest tier narrows from 25 to 10 on each side over a height of
      // 19, and the next one starts at 20. That jump makes the jagged edge.
      const createTier = (i: number, side: number) => [
        {x: x + (side * tall * (5 - i)) / 19, y: ground - (tall * i) / 5},
        {x: x + (side * tall * (4 - i)) / 38, y: ground - (tall * (i + 1)) / 5},
      ];
      const createFlank = (side: number) => [0, 1, 2, 3, 4].flatMap(i => createTier(i, side));
      // The right flank is reversed so that the line runs down from the tip to the ground.
      path += toSvgPath([...createFlank(-1), ...createFlank(1).reverse()]);
    }
    return path;
  },
  city(random, width, base, rise) {
    let path = '';
    for (let x = 0; x < width; ) {
      // Squaring makes low buildings more common. A draw of 0.5 gives a quarter of the rise.
      const [wide, top] = [
        random.between(0.14, 0.34) * rise,
        base - random.between(0.3, 1) ** 2 * rise,
      ];
      const mast = random.between(0, 1) < 0.25 ? rise / 7 : 0;
      path += `L${x} ${top}h${wide / 2 - 1}v${-mast}h2v${mast}H${x + wide}`;
      x += wide;
    }
    return path;
  },
} satisfies Record<string, DrawOutline>;

export interface Scenery {
  light?: keyof typeof LIGHTS;
  land?: keyof typeof LANDS;
  /** Whether there is a lake in front of the land. */
  hasWater?: boolean;
  /** The name of an icon to draw in the foreground, such as "lighthouse". */
  landmark?: string;
  /** The horizontal position of the sun, from 0 (left) to 1 (right). */
  sunAt?: number;
}

const getKeys = <T extends object>(table: T) => Object.keys(table) as (keyof T)[];
const LAYERS = 5;

/** Draws layers of land below the sun. Options that `scenery` doesn't contain are random. */
export function drawLandscape(
  random: SeededRandom,
  {width, height}: Size,
  scenery: Scenery = {},
): string {
  const {
    light = random.pick(getKeys(LIGHTS)),
    land = random.pick(getKeys(LANDS)),
    landmark,
  } = scenery;
  // A landmark rules out a random lake and skips that draw, but an explicit hasWater still puts
  // both in one picture.
  const {hasWater = !landmark && random.between(0, 1) < 0.35, sunAt = random.between(0.25, 0.75)} =
    scenery;
  const [zenith, sky, horizon, sun, near] = LIGHTS[light];
  const unit = Math.min(width, height);
  const [sunX, sunY, shore] = [width * sunAt, height * 0.4, height * 0.76];

  // Squaring gathers the stars near the top. Half of the draws fall within the upper tenth of the
  // picture.
  const drawStar = () =>
    `<circle cx="${random.between(0, width)}" cy="${random.between(0, 1) ** 2 * height * 0.4}"
      r="${random.between(0.5, 1.4)}" fill="#fff" opacity="${random.between(0.15, 0.8)}"/>`;
  const drawStreak = (x: number, y: number, length: number, thickness: number, opacity: number) =>
    `<rect x="${x - length / 2}" y="${y}" width="${length}" height="${thickness}" rx="${thickness / 2}"
      fill="${mixColors(horizon, sun, 0.5)}" opacity="${opacity}"/>`;
  const drawCloud = () =>
    drawStreak(
      random.between(0, width),
      random.between(0.18, 0.45) * height,
      random.between(0.2, 0.6) * unit,
      unit / 55,
      0.14,
    );
  const drawLayer = (i: number) => {
    const nearness = (i + 1) / LAYERS;
    const color = mixColors(
      mixColors(horizon, sky, Math.min(1, 0.35 + nearness)),
      near,
      nearness ** 1.3,
    );
    // With a lake, the last of the five layers stands at 0.76 of the height, exactly on the shore.
    const base = height * (0.6 + i * (hasWater ? 0.04 : 0.09));
    // The most distant layer always shows mountains, and behind a forest the second one does too.
    const outline = LANDS[i === 0 || (i === 1 && land === 'forest') ? 'peaks' : land];
    const mist = mixColors(color, horizon, 0.4 * (1 - nearness));
    return `${createLinearGradient(`land${i}`, color, mist, mist)}<path fill="url(#land${i})"
      d="M-30 ${height}${outline(random, width, base, unit * (0.27 - i * 0.025))}H${width + 30}V${height}z"/>`;
  };
  // Ripples stay centered on the sun at first, then stray by up to 4 more pixels each, and they
  // fade from 0.7 to 0.2.
  const drawRipple = (i: number) =>
    drawStreak(
      sunX + random.between(-1, 1) * i * 4,
      shore + ((i + 0.6) * (height - shore)) / 12,
      random.between(0.1, 0.3 + i / 40) * unit,
      unit / 170,
      0.7 - i / 20,
    );
  const drawLake = () =>
    `${createLinearGradient('lake', mixColors(horizon, sky, 0.55), mixColors(zenith, near, 0.3))}
    <rect y="${shore}" width="${width}" height="${height}" fill="${near}"/>
    <rect y="${shore}" width="${width}" height="${height - shore}" fill="url(#lake)"/>${repeat(11, drawRipple)}`;
  const drawLandmark = (name: string) => {
    // Puts the landmark on the other side from the sun. A sun in the exact middle sends it to the
    // right.
    const x = width * (sunAt > 0.5 ? 0.3 : 0.7);
    return `${drawGlyph(name, x, height * 0.9 - unit * 0.27, unit * 0.62, near)}
      <ellipse cx="${x}" cy="${height * 1.04}" rx="${width * 0.5}" ry="${height * 0.17}" fill="${near}"/>`;
  };

  // The order here is both the painting order and the order of the draws. The sky ends at 0.66 of
  // the height because the land covers the rest.
  return [
    createLinearGradient('sky', zenith, sky, horizon),
    `<rect width="${width}" height="${height * 0.66}" fill="url(#sky)"/>`,
    repeat(70, drawStar),
    drawGlow('sun', sun, sunX, sunY, unit * 0.6),
    `<circle cx="${sunX}" cy="${sunY}" r="${unit * 0.12}" fill="${sun}"/>`,
    repeat(7, drawCloud),
    repeat(landmark ? LAYERS - 2 : LAYERS, drawLayer),
    hasWater ? drawLake() : '',
    landmark ? drawLandmark(landmark) : '',
  ].join('');
}
