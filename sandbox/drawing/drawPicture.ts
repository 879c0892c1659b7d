/*
 * Renders the picture for a kind and an id as a JPEG. The kind selects a drawing function, while
 * the id looks up an optional style and, together with the kind, seeds the generator. The function
 * returns SVG source, which sharp then converts. Nothing is stored between calls, so the same kind
 * and id lead to the same drawing each time, as long as the styles and drawing code stay the same.
 */
import sharp from 'sharp';
import {CHILD_GAMES, PARENT_GAME} from '../world/games';
import type {PictureKind} from '../world/pictures';
import {GAMES, HUBS, ORGANIZERS, TEAMS, TOURNAMENTS, UNPLAYED_GAMES} from '../world/story';
import {type CrestOptions, drawCrest, drawIcon} from './drawCrest';
import {drawFace} from './drawFace';
import {drawLandscape, type Scenery} from './drawLandscape';
import {SeededRandom} from './SeededRandom';
import {createSvg, drawGlyph, type Size} from './svg';

/** How the pictures of certain games, teams, maps and so on look. All other pictures are random. */
const PICTURE_STYLES = new Map<string, CrestOptions & Scenery>([
  [GAMES.siege.id, {figure: 'spartan-helmet', tint: 'orange', light: 'ember', land: 'city'}],
  [
    GAMES.drift.id,
    {figure: 'full-motorcycle-helmet', tint: 'violet', light: 'neon', land: 'dunes'},
  ],
  [GAMES.pubgMobile.id, {figure: 'parachute', tint: 'mint', light: 'polar', land: 'forest'}],
  ...[PARENT_GAME, ...CHILD_GAMES].map(
    ({id}) => [id, {figure: 'rune-stone', tint: 'gold', light: 'desert', land: 'peaks'}] as const,
  ),
  [UNPLAYED_GAMES.backpost.id, {figure: 'soccer-ball', tint: 'lime', light: 'moss', land: 'city'}],
  [
    UNPLAYED_GAMES.crookhand.id,
    {figure: 'card-ace-spades', tint: 'pink', light: 'dusk', land: 'city'},
  ],
  [UNPLAYED_GAMES.ironquay.id, {figure: 'galleon', tint: 'ice', light: 'frost', land: 'dunes'}],
  [
    UNPLAYED_GAMES.hexharrow.id,
    {figure: 'wizard-face', tint: 'violet', light: 'dusk', land: 'forest'},
  ],
  [
    UNPLAYED_GAMES.tinMarshal.id,
    {figure: 'western-hat', tint: 'gold', light: 'ember', land: 'dunes'},
  ],
  [
    UNPLAYED_GAMES.outerMooring.id,
    {figure: 'spaceship', tint: 'blue', light: 'neon', land: 'peaks'},
  ],
  [
    UNPLAYED_GAMES.clinchmoor.id,
    {figure: 'mailed-fist', tint: 'red', light: 'dawn', land: 'forest'},
  ],
  [
    UNPLAYED_GAMES.scrapsaddle.id,
    {figure: 'battle-mech', tint: 'mint', light: 'moss', land: 'peaks'},
  ],
  [ORGANIZERS.zelvan.id, {figure: 'crown', tint: 'orange', light: 'ember'}],
  [ORGANIZERS.northwind.id, {figure: 'polar-star', tint: 'ice', light: 'frost'}],
  [ORGANIZERS.lantern.id, {figure: 'lantern-flame', tint: 'gold', light: 'dusk'}],
  [HUBS.evening.id, {figure: 'sunset', tint: 'pink', light: 'dusk', land: 'city'}],
  [HUBS.openLeague.id, {figure: 'crossed-swords', tint: 'orange', light: 'ember'}],
  [HUBS.nightOwls.id, {figure: 'owl', tint: 'blue', light: 'frost', land: 'forest'}],
  [HUBS.pitLane.id, {figure: 'checkered-flag', tint: 'red', light: 'neon'}],
  [TEAMS.fiveAlive.id, {figure: 'wolf-head', tint: 'lime'}],
  [TEAMS.paperTigers.id, {figure: 'tiger-head', tint: 'orange'}],
  [TEAMS.duskPatrol.id, {figure: 'raven', tint: 'violet', light: 'dusk'}],
  [TEAMS.aurora.id, {figure: 'bear-head', tint: 'mint', light: 'polar'}],
  [TEAMS.falcons.id, {figure: 'eagle-head', tint: 'gold', light: 'desert', land: 'dunes'}],
  [TEAMS.kindling.id, {figure: 'flame', tint: 'red'}],
  [TOURNAMENTS.winterCup.id, {figure: 'snowflake-2', tint: 'ice', light: 'frost', land: 'peaks'}],
  [TOURNAMENTS.nightOpen.id, {figure: 'moon', tint: 'violet', light: 'neon', land: 'city'}],
  [TOURNAMENTS.grandMasters.id, {figure: 'laurels-trophy', tint: 'gold', light: 'ember'}],
  [
    TOURNAMENTS.autumnClash.id,
    {figure: 'maple-leaf', tint: 'red', light: 'desert', land: 'forest'},
  ],
  [TOURNAMENTS.hairpinSprint.id, {figure: 'steering-wheel', tint: 'pink', light: 'neon'}],
  [TOURNAMENTS.emberRoyale.id, {figure: 'campfire', tint: 'mint', light: 'polar'}],
  ['Harbour', {landmark: 'lighthouse', light: 'dawn', land: 'city', hasWater: true}],
  ['Saltworks', {landmark: 'factory', light: 'desert', land: 'dunes'}],
  ['Old Observatory', {landmark: 'observatory', light: 'frost', land: 'peaks'}],
  ['Terraces', {landmark: 'pagoda', light: 'moss', land: 'forest'}],
  ['Freight Yard', {landmark: 'crane', light: 'ember', land: 'city'}],
]);

/**
 * The style is undefined for ids without an entry in the table above. An entry is shared by all
 * kinds of pictures with that id, and a drawing function reads only the fields it knows. A crest
 * takes the figure and tint, for example, and a cover takes the light and land.
 */
type DrawPicture = (random: SeededRandom, style: (CrestOptions & Scenery) | undefined) => string;

/**
 * Fixes the size first and returns the actual drawing function, so that the SVG and the landscape
 * in it get the same dimensions.
 */
const createLandscapeDrawing =
  (size: Size): DrawPicture =>
  (random, style) =>
    createSvg(size, drawLandscape(random, size, style));

/**
 * The glyph on the game art is placed in these units, with 300 as half the width, so its position
 * has to change along with this size.
 */
const POSTER = {width: 600, height: 800};

/**
 * The Record type makes the compiler demand a function for each PictureKind, so a new kind can't
 * be forgotten here.
 */
const DRAW_FUNCTIONS: Record<PictureKind, DrawPicture> = {
  avatar: drawFace,
  crest: drawCrest,
  gameIcon: drawIcon,
  // The sun and the lake are set after the spread, so they win over the style. The sun stands in
  // the middle above the glyph, and no lake lies behind it. Spreading an undefined style adds
  // nothing, and the figure then falls back to a gamepad.
  gameArt: (random, style) =>
    createSvg(
      POSTER,
      drawLandscape(random, POSTER, {...style, sunAt: 0.5, hasWater: false}),
      drawGlyph(style?.figure ?? 'gamepad', 300, 620, 220, '#ffffff'),
    ),
  cover: createLandscapeDrawing({width: 1200, height: 500}),
  map: createLandscapeDrawing({width: 640, height: 360}),
  photo: createLandscapeDrawing({width: 1200, height: 800}),
};

/** Returns a JPEG, because some phones can't display SVG, or undefined if `kind` is unknown. */
export async function drawPicture(kind: string, id: string): Promise<Buffer | undefined> {
  // A plain lookup would also find inherited names such as "toString". Checking for an own key
  // rejects them, and it makes the cast below valid. An unknown id, in contrast, is fine and gives
  // a random picture.
  if (!Object.hasOwn(DRAW_FUNCTIONS, kind)) return undefined;
  // A new generator for each call keeps the result independent of earlier calls. With the kind in
  // the seed, the cover and the crest of one id don't get the same sequence of numbers.
  const svgSource = DRAW_FUNCTIONS[kind as PictureKind](
    new SeededRandom(`${kind}/${id}`),
    PICTURE_STYLES.get(id),
  );
  // Without 4:4:4, JPEG would store color at a lower resolution than brightness, which smears the
  // edges between strong colors. If sharp can't render the SVG, the returned promise rejects.
  return sharp(Buffer.from(svgSource)).jpeg({quality: 90, chromaSubsampling: '4:4:4'}).toBuffer();
}
