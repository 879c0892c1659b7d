// Chooses a neutral symbol for each game instead of the game's logo. A symbol is a single SVG path
// with a view box of 512 by 512.
import {createRequire} from 'node:module';

const {icons} = createRequire(import.meta.url)('@iconify-json/game-icons/icons.json');

/**
 * The keys are written unquoted into the generated module, so each must be a valid identifier, as
 * nhl_19 is. The values must be icon names in the set.
 */
const FIGURES = {
  apex: 'mountaintop',
  battalion: 'brodie-helmet',
  brawl_stars: 'boxing-glove',
  brawl_stars_auto: 'star-swirl',
  clash_royale: 'crown',
  clash_royale_auto: 'castle',
  csdz: 'gas-mask',
  csgo: 'crosshair',
  destiny2: 'ringed-planet',
  destiny2_parent: 'orbital',
  destiny2_ps4: 'moon-orbit',
  destiny2_xbox: 'comet-spark',
  dota2: 'crossed-swords',
  fifa20: 'soccer-ball',
  gs_rainbow_6: 'checked-shield',
  gs_rainbow_6_ps4: 'police-badge',
  gs_rainbow_6_xbox: 'flash-grenade',
  halo_3: 'visored-helm',
  halo_5: 'spartan-helmet',
  halo_mcc: 'spaceship',
  hearthstone: 'spell-book',
  krunker: 'cube',
  lol_EUN: 'crystal-shine',
  lol_EUW: 'broadsword',
  lol_NA: 'wizard-staff',
  lol_TR: 'battle-axe',
  lol_parent: 'stone-tower',
  minion_masters: 'imp',
  nhl_19: 'hockey',
  nhl_19_PS4: 'ice-skate',
  nhl_19_XBOX: 'whistle',
  nhl_20_ps4: 'trophy-cup',
  nhl_20_xbox: 'stopwatch',
  overwatch: 'robot-helmet',
  overwatch_EU: 'winged-shield',
  overwatch_KR: 'mecha-head',
  overwatch_US: 'jetpack',
  pubg: 'parachute',
  quake_champions: 'rocket',
  rainbow_6: 'riot-shield',
  ring_of_elysium: 'snowflake-2',
  rocket_league: 'race-car',
  smite: 'lightning-helix',
  teamfight_tactics: 'chess-knight',
  tf2: 'wrench',
  valorant: 'bowie-knife',
  warface: 'grenade',
  warface_alpha: 'rank-3',
  warface_eu: 'bullets',
  warface_na: 'delivery-drone',
  warface_parent: 'crowned-skull',
  wot_EU: 'battle-tank',
  wot_NA: 'tank',
  wot_RU: 'tank-tread',
  wow: 'dragon-head',
};

/**
 * Takes only the first path's outline, so a figure should consist of one path. The space before d
 * keeps the pattern from matching the end of a longer attribute name such as id. An unknown
 * figure, or one without a path, throws here instead of giving an empty icon.
 */
const entries = Object.entries(FIGURES).map(
  ([gameId, figure]) => `  ${gameId}: '${icons[figure].body.match(/ d="([^"]+)"/)[1]}',\n`,
);

/**
 * This is the source text of a TypeScript module, not the icons themselves. Each entry brings its
 * own indent, comma and line break, so joining with nothing between them puts the closing brace on
 * its own line.
 */
export const gameIconModule = `// Written by npm run pictures. The figures' licence: src/assets/LICENCES.md.

/** The outline of each game's icon by game id, 512 by 512. */
export const gameIconAssets: Readonly<Record<string, string>> = {
${entries.join('')}};
`;
