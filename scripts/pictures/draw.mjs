// Draws all pictures of the app into src/assets. Run `npm run pictures` after changing anything in
// this folder.
import {mkdirSync, readFileSync, writeFileSync} from 'node:fs';
import {dirname, join} from 'node:path';
import sharp from 'sharp';
import {animations} from './animations.mjs';
import {drawLeague, drawLevel, leagues} from './badges.mjs';
import * as drawings from './drawings.mjs';
import {emoji} from './emoji.mjs';
import {flags} from './flags.mjs';
import {gameIconModule} from './gameIcons.mjs';
import {appIcons, systemIcons} from './icons.mjs';
import {drawRegionMap, regions} from './regions.mjs';

const HERE = import.meta.dirname;
/**
 * Based on this script's folder, so the output doesn't depend on the directory in which the
 * command runs.
 */
const ASSETS = join(HERE, '../../src/assets');

/**
 * The view box is required, because `writePicture` reads the picture's proportions from it.
 */
const createSvg = (content, [width, height]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${content}</svg>`;

/** Saves an SVG as a PNG or JPEG, depending on the file name. `width` is in pixels. */
async function writePicture(file, source, width, {colors = 64, flat = false, height} = {}) {
  const path = join(ASSETS, file);
  mkdirSync(dirname(path), {recursive: true});
  // Skips the origin and keeps the size. The four numbers must be separated by spaces, and a
  // source without a view box throws here.
  const [, , w, h] = source
    .match(/viewBox="([^"]*)"/)[1]
    .split(' ')
    .map(Number);
  // At a density of 72, one SVG unit becomes one pixel. Raising the density draws the shapes near
  // their final size instead of enlarging a small bitmap: 64 units at 512 pixels need 576. Without
  // an explicit height, the proportions are kept, so a box of 276 by 64 at 828 pixels becomes 192
  // high.
  const picture = sharp(Buffer.from(source), {density: Math.min(2400, (72 * width) / w)}).resize(
    width,
    height ?? Math.round((width * h) / w),
    {fit: 'fill'},
  );
  // Flattening fills transparent areas with the background color, so that the file has no
  // transparency.
  writeFileSync(
    path,
    await encode(flat ? picture.flatten({background: '#161616'}) : picture, file, colors),
  );
}

/**
 * The file extension selects the format. `colors` limits the palette of a PNG, where 0 means no
 * palette, and has no effect on a JPEG.
 */
function encode(picture, file, colors) {
  if (file.endsWith('.jpg')) return picture.jpeg({quality: 82, mozjpeg: true}).toBuffer();
  return picture
    .png({palette: colors > 0, colors: colors || undefined, effort: 10, compressionLevel: 9})
    .toBuffer();
}

/**
 * `own` names a drawing in `drawings.icons` and takes precedence over `from`, which is a path in
 * the icon package without its extension.
 */
function createIconSource({from, own, color = '#fff'}) {
  if (own) return createSvg(drawings.icons[own](color), [256, 256]);
  const file = join(HERE, `node_modules/@phosphor-icons/core/assets/${from}.svg`);
  return readFileSync(file, 'utf8').replace('currentColor', color);
}

for (const [file, icon] of Object.entries(appIcons)) {
  await writePicture(`images/${file}`, createIconSource(icon), 96, {colors: 16});
}
for (const [file, icon] of Object.entries(systemIcons)) {
  // The prefix `nolva/` selects the folder `images`; all other system icons go to `icons`.
  await writePicture(
    file.startsWith('nolva/') ? `images/${file}` : `icons/${file}`,
    createIconSource(icon),
    96,
    {colors: 16},
  );
}
for (const {file, svg: source} of Object.values(flags)) {
  // The fixed height gives all flags the same size. A flag with proportions of 2 to 1 is stretched
  // from 48 to 64 pixels.
  await writePicture(`images/countries/${file}`, source, 96, {height: 64, colors: 48});
}
for (const region of regions) {
  await writePicture(
    `images/countries/${region}.png`,
    createSvg(drawRegionMap(region), [96, 64]),
    96,
    {colors: 24},
  );
}

const SQUARE = [64, 64];
// Includes level 10. The padding gives every name two digits, from level-00 to level-10.
for (let i = 0; i <= 10; i++) {
  const file = `icons/native-levels/level-${String(i).padStart(2, '0')}.png`;
  await writePicture(file, createSvg(drawLevel(i), SQUARE), 96, {colors: 32});
}
// Some names contain a slash, such as `custom/face-melting`, and end up in a subfolder that
// `writePicture` creates.
for (const name of Object.keys(leagues)) {
  await writePicture(`icons/native-leagues/${name}.png`, createSvg(drawLeague(name), SQUARE), 96, {
    colors: 64,
  });
}

for (const [name, content] of Object.entries(emoji)) {
  await writePicture(`images/emoji/${name}.png`, createSvg(content, [32, 32]), 96);
}
// This path leads out of the assets to src/ui/media/generated. The folder must already exist,
// because `writeFileSync` doesn't create it.
writeFileSync(join(ASSETS, '../ui/media/generated/gameIconAssets.ts'), gameIconModule);

const {drawMark, drawMarkOnSquare} = drawings;
/**
 * Each entry contains the file, the SVG content, the view box, the width in pixels and optional
 * settings. The box must match the size for which the function draws, or the picture is cropped or
 * gets empty margins.
 */
const pictures = [
  ['images/countries/fallback.png', drawings.drawNoFlag(), [96, 64], 96],
  ['images/zelvan-home-icon.png', drawMark(), SQUARE, 240],
  ['images/ZELVAN_Icon_on_dark.png', drawMarkOnSquare(0.62, {background: '#161616'}), SQUARE, 240],
  ['images/zelvan-logo.png', drawings.drawLogo(), [276, 64], 828],
  ['images/LogoBright.png', drawings.drawLogo({upper: '#fff'}), [276, 64], 828],
  ['images/icon_cup_shop_promo.png', drawings.drawShopCup(), SQUARE, 192],
  ['images/icon-queue.png', drawings.drawQueueRing(), [154, 154], 462, {colors: 16}],
  ['images/bell.png', drawings.drawBell(), [300, 300], 840, {colors: 128}],
  ['images/no_stats.png', drawings.drawNoStats(), [300, 200], 720],
  ['images/shop_onboarding.jpg', drawings.drawShopOnboarding(), [300, 300], 1000],
  ['images/zelvan-login-background.jpg', drawings.drawLoginBackground(), [390, 760], 1080],
  ['icons/avatars/avatar_zelvan.png', drawings.drawAvatar(), SQUARE, 240],
  [
    'icons/native-placeholders/hub_placeholder.jpg',
    drawings.drawCover(390, 165, 21, false),
    [390, 165],
    1080,
  ],
  [
    'icons/native-placeholders/placeholder_tournament.jpg',
    drawings.drawCover(390, 130, 3, false),
    [390, 130],
    1170,
  ],
  [
    'icons/native-placeholders/discovery_tournament_placeholder.jpg',
    drawings.drawCover(390, 220, 8, true),
    [390, 220],
    1080,
  ],
  ['landing/hex_wall.jpg', drawings.drawHexWallBackground(), [390, 700], 1080],
  ...drawings.landings.map((draw, i) => [
    `landing/landing${i + 1}.png`,
    draw(),
    [390, 300],
    1170,
    {colors: 160},
  ]),
  // Icons and the splash screen, which are shown by the phone's system or the browser.
  ['app/icon.png', drawMarkOnSquare(0.62, {background: '#161616'}), SQUARE, 1024, {flat: true}],
  ['app/adaptive.png', drawMarkOnSquare(0.4), SQUARE, 1024],
  ['app/monochrome.png', drawMarkOnSquare(0.4, {upper: '#fff'}), SQUARE, 1024],
  ['app/splash.png', drawMark(), SQUARE, 512],
  ['app/notification.png', drawMarkOnSquare(0.8, {upper: '#fff'}), SQUARE, 96],
  ['app/favicon.png', drawMarkOnSquare(0.8, {background: '#161616'}), SQUARE, 48],
];
for (const [file, content, box, width, options] of pictures) {
  await writePicture(file, createSvg(content, box), width, options);
}

// These files bypass `writePicture`, so their folder has to be created here.
mkdirSync(join(ASSETS, 'animations'), {recursive: true});
for (const [name, animation] of Object.entries(animations)) {
  writeFileSync(join(ASSETS, 'animations', `${name}.riv`), animation);
}
