/*
 * Builds square SVG pictures as strings: a shield with a figure on it, or a plain icon. The caller
 * may fix the figure and the tint. Otherwise the dice choose the figure first and then the tint,
 * and for a crest they choose the shield last. The same seed gives the same picture only while
 * this order and the lists stay as they are.
 */
import type {Dice} from './dice';
import {fade, glow, glyph, mix, svg} from './svg';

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
 * Only random picks are limited to these 21 names, and callers may pass others. A draw of exactly
 * half the range gives index 10, the spartan helmet.
 */
const FIGURES = [
  ...['wolf-head', 'fox-head', 'eagle-head', 'tiger-head', 'bear-head', 'dragon-head', 'owl'],
  ...['raven', 'cobra', 'bull', 'spartan-helmet', 'viking-helmet', 'crossed-swords', 'crown'],
  ...['anchor', 'giant-squid', 'scorpion', 'stag-head', 'ram-profile', 'lion', 'griffin-symbol'],
];

/** All of them fit into a circle, as which most crests are shown. */
const SHIELDS = [
  'M128 26l78 26v76c0 50-36 84-78 104-42-20-78-54-78-104V52z',
  'M128 20l94 54v108l-94 54-94-54V74z',
  'M128 26a102 102 0 1 0 .1 0z',
];
/**
 * The shield paths and the positions below are written for this size, so it can't change alone.
 */
const SIZE = {width: 256, height: 256};
const NIGHT = '#0c0c14';

export interface Arms {
  figure?: string;
  tint?: keyof typeof TINTS;
}

export function crest(dice: Dice, {figure = dice.pick(FIGURES), tint}: Arms = {}): string {
  const color = tint ? TINTS[tint] : dice.pick(Object.values(TINTS));
  return svg(
    SIZE,
    fade('field', mix(color, NIGHT, 0.45), mix(color, NIGHT, 0.82)),
    fade('metal', mix(color, '#ffffff', 0.75), color),
    '<rect width="256" height="256" fill="url(#field)"/>',
    `<path d="${dice.pick(SHIELDS)}" fill="${mix(color, NIGHT, 0.9)}" stroke="url(#metal)"
      stroke-width="7" stroke-linejoin="round"/>`,
    glow('halo', mix(color, NIGHT, 0.3), 128, 124, 95),
    glyph(figure, 128, 124, 122, 'url(#metal)'),
  );
}

/** A white figure on its colour. */
export function icon(
  dice: Dice,
  {figure = dice.pick(FIGURES), tint = 'orange'}: Arms = {},
): string {
  return svg(
    SIZE,
    fade('field', TINTS[tint], mix(TINTS[tint], NIGHT, 0.5)),
    '<rect width="256" height="256" fill="url(#field)"/>',
    glyph(figure, 128, 128, 168, '#ffffff'),
  );
}
