// Draws the badges for skill levels and leagues. Their SVG view box is 64 by 64.
import {readFileSync} from 'node:fs';

const DIGITS = ['zero', 'one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine'];
const LEVEL_COLORS = [
  '#8c8c8c',
  ...['#32d35a', '#32d35a', '#32d35a', '#20b9ff', '#20b9ff', '#20b9ff'],
  ...['#ffbf00', '#ffbf00', '#ff5500', '#ff2248'],
];

const getGlyphPath = name =>
  readFileSync(
    new URL(`./node_modules/@phosphor-icons/core/assets/bold/${name}-bold.svg`, import.meta.url),
    'utf8',
  ).match(/ d="([^"]+)"/)[1];

/** Draws a digit that is centered at x and a third as high as the badge. */
const drawDigit = (name, x, color) =>
  `<path transform="translate(${x - 17.92} 14.08) scale(0.14)" d="${getGlyphPath(`number-${name}`)}" fill="${color}" stroke="${color}" stroke-width="12"/>`;

/** Draws the badge of a skill level from 0 to 10. */
export function drawLevel(value) {
  const color = LEVEL_COLORS[value];
  const digits = [...String(value)].map(character => DIGITS[Number(character)]);
  const positions = digits.length === 1 ? [32] : [21.5, 38.5];
  return `<path d="M32 3L57 17.500V46.500L32 61L7 46.500V17.500Z" fill="#161616" stroke="${color}"
    stroke-width="5" stroke-linejoin="round"/>${digits.map((name, i) => drawDigit(name, positions[i], color)).join('')}`;
}

/** The colors of each league's crest: first the light side, then the dark side. */
export const leagues = {
  bronze: ['#d9935a', '#a5612f'],
  silver: ['#dfe5ec', '#9aa6b4'],
  gold: ['#ffd95c', '#d99a11'],
  diamond: ['#a6ecff', '#2ea3d9'],
  master: ['#d8a9ff', '#8a3ffc'],
  unranked: ['#676767', '#484848'],
  'custom/unremarkable': ['#ff9a5c', '#ff5500'],
  'custom/notably-dangerous': ['#7ff69d', '#17a53b'],
  'custom/face-melting': ['#ff8fa3', '#cc0426'],
  'custom/server-clearing': ['#97e0ff', '#0a6fd1'],
  'custom/tarvos-own': ['#ffe57d', '#c0409d'],
};

const STAR =
  'M32 20L35.500 28L44 28.800L37.600 34.500L39.500 43L32 38.500L24.500 43L26.400 34.500L20 28.800L28.500 28Z';
const CHEVRONS = 'M20 27L32 36L44 27V33.500L32 42.500L20 33.500Z';

/** Draws a league's crest in two colors. The highest leagues have wings, a star or both. */
export function drawLeague(name) {
  const [light, dark] = leagues[name];
  const hasWings = ['diamond', 'master'].includes(name);
  const emblem = name.startsWith('custom') || name === 'master' ? STAR : CHEVRONS;
  return `${hasWings ? `<path d="M14 14L1 20L6 27L2 33L9 38L7 44L15 46ZM50 14L63 20L58 27L62 33L55 38L57 44L49 46Z" fill="${dark}"/>` : ''}
    <path d="M32 4L52 11V36C52 47 43 55 32 60C21 55 12 47 12 36V11Z" fill="${light}"/>
    <path d="M32 4L52 11V36C52 47 43 55 32 60Z" fill="${dark}"/>
    ${name === 'unranked' ? '<path d="M23 30H41V35H23Z" fill="#b9b9b9"/>' : `<path d="${emblem}" fill="#fff"/>`}`;
}
