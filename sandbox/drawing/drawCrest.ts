/*
 * Turns a seeded generator and a few options into a 256 by 256 SVG string, either a crest with a
 * shield or a simpler icon. Missing options are filled by random picks, which count up inside the
 * generator, so the order of the picks is part of the result. The colors of a picture are mixed
 * from a single tint.
 */
import type {SeededRandom} from './SeededRandom';
import {createLinearGradient, createSvg, drawGlow, drawGlyph, mixColors} from './svg';

export const TINTS = {
  orange: '#ff6a1f',
  gold: '#ffbe2e',
  lime: '#8fdc3c',
  mint: '#2fe0a8',
  ice: '#4cc9ff',
  blue: '#5b84ff',
  violet: '#a970ff',
  pink: '#ff5fae',
  red: '#ff4150',
};

/**
 * Adding or moving an entry changes the figure that existing seeds get.
 */
const FIGURES = [
  ...['wolf-head', 'fox-head', 'eagle-head', 'tiger-head', 'bear-head', 'dragon-head', 'owl'],
  ...['raven', 'cobra', 'bull', 'spartan-helmet', 'viking-helmet', 'crossed-swords', 'crown'],
  ...['anchor', 'giant-squid', 'scorpion', 'stag-head', 'ram-profile', 'lion', 'griffin-symbol'],
];

/** SVG paths of the shields. Each fits into a circle, because most crests are cropped to one. */
const SHIELDS = [
  'M128 26l78 26v76c0 50-36 84-78 104-42-20-78-54-78-104V52z',
  'M128 20l94 54v108l-94 54-94-54V74z',
  'M128 26a102 102 0 1 0 .1 0z',
];
const SIZE = {width: 256, height: 256};
const NIGHT = '#0c0c14';

export interface CrestOptions {
  figure?: string;
  tint?: keyof typeof TINTS;
}

export function drawCrest(
  random: SeededRandom,
  {figure = random.pick(FIGURES), tint}: CrestOptions = {},
): string {
  // A given tint uses up no random number, so the shield is then chosen by the number that would
  // have chosen the tint.
  const color = tint ? TINTS[tint] : random.pick(Object.values(TINTS));
  // Later elements cover earlier ones, so the background comes first and the figure last.
  return createSvg(
    SIZE,
    createLinearGradient('field', mixColors(color, NIGHT, 0.45), mixColors(color, NIGHT, 0.82)),
    createLinearGradient('metal', mixColors(color, '#ffffff', 0.75), color),
    '<rect width="256" height="256" fill="url(#field)"/>',
    `<path d="${random.pick(SHIELDS)}" fill="${mixColors(color, NIGHT, 0.9)}" stroke="url(#metal)"
      stroke-width="7" stroke-linejoin="round"/>`,
    drawGlow('halo', mixColors(color, NIGHT, 0.3), 128, 124, 95),
    drawGlyph(figure, 128, 124, 122, 'url(#metal)'),
  );
}

/** Draws a white figure on a colored background. */
export function drawIcon(
  random: SeededRandom,
  {figure = random.pick(FIGURES), tint = 'orange'}: CrestOptions = {},
): string {
  return createSvg(
    SIZE,
    createLinearGradient('field', TINTS[tint], mixColors(TINTS[tint], NIGHT, 0.5)),
    '<rect width="256" height="256" fill="url(#field)"/>',
    drawGlyph(figure, 128, 128, 168, '#ffffff'),
  );
}
