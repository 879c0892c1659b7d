// Use `require`, because an import would make TypeScript infer the type of a 6 MB file.
const GLYPHS: Record<string, {body: string}> = require('@iconify-json/game-icons/icons.json').icons;

export interface Size {
  width: number;
  height: number;
}

export const createSvg = ({width, height}: Size, ...parts: string[]): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${parts.join('')}</svg>`;

export const repeat = (count: number, draw: (i: number) => string): string =>
  Array.from({length: count}, (_, i) => draw(i)).join('');

/** Creates a vertical gradient. Other elements can use it as the color `url(#id)`. */
export function createLinearGradient(id: string, ...colors: string[]): string {
  const stops = colors.map(
    (color, i) => `<stop offset="${i / (colors.length - 1)}" stop-color="${color}"/>`,
  );
  return `<linearGradient id="${id}" x2="0" y2="1">${stops.join('')}</linearGradient>`;
}

export function drawGlow(id: string, color: string, x: number, y: number, radius: number): string {
  const createStop = (offset: number, opacity: number) =>
    `<stop offset="${offset}" stop-color="${color}" stop-opacity="${opacity}"/>`;
  return `<radialGradient id="${id}">${createStop(0, 0.7)}${createStop(0.35, 0.25)}${createStop(1, 0)}</radialGradient>
    <circle cx="${x}" cy="${y}" r="${radius}" fill="url(#${id})"/>`;
}

/** Mixes two colors such as "#ff6a1f". `amount` is the share of the second one, from 0 to 1. */
export function mixColors(from: string, to: string, amount: number): string {
  const getChannel = (color: string, i: number) =>
    Number.parseInt(color.slice(1 + 2 * i, 3 + 2 * i), 16);
  const mixChannel = (i: number) =>
    Math.round(getChannel(from, i) * (1 - amount) + getChannel(to, i) * amount);
  return `#${repeat(3, i => mixChannel(i).toString(16).padStart(2, '0'))}`;
}

const GLYPH_BOX = 512;

/** Draws an icon of the package game-icons, with its center at `x` and `y`. */
export function drawGlyph(name: string, x: number, y: number, size: number, fill: string): string {
  const {body = ''} = GLYPHS[name] ?? {};
  const transform = `translate(${x - size / 2} ${y - size / 2}) scale(${size / GLYPH_BOX})`;
  return `<g transform="${transform}">${body.replaceAll('currentColor', fill)}</g>`;
}
