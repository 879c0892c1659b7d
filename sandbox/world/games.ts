import type {Pictures} from './pictures';
import {GAMES, HIDDEN_GAME, makeId, type StoryGame, UNPLAYED_GAMES} from './story';

const ALL_GAMES: readonly StoryGame[] = [
  ...Object.values(GAMES),
  HIDDEN_GAME,
  ...Object.values(UNPLAYED_GAMES),
];

/** A game that players link separately for each region, through its child games. */
export const PARENT_GAME: StoryGame = {
  ...HIDDEN_GAME,
  id: 'runehold',
  name: 'Runehold',
  shortName: 'Runehold',
};
export const CHILD_GAMES = ['EU', 'NA'].map((region): StoryGame => {
  const name = `${PARENT_GAME.name} ${region}`;
  return {
    ...PARENT_GAME,
    id: `${PARENT_GAME.id}_${region}`,
    name,
    shortName: name,
    regions: [region],
  };
});

/** Each game is opened differently from the match room, to cover all variants of the app. */
const GAME_OVERRIDES: Record<string, {core?: object; frontend?: object; beta?: boolean}> = {
  [GAMES.siege.id]: {
    core: {
      has_anticheat: true,
      regions: [...GAMES.siege.regions, 'OCE'],
      deprecated_regions: ['OCE'],
    },
    frontend: {
      platform: 'steam',
      update_game_profile: true,
      matchroom: {
        server_connect_data: true,
        steam_connect_link: 'steam://connect/',
        steam_connect_label: 'Connect',
        anticheat_compatible: true,
      },
    },
  },
  [GAMES.drift.id]: {beta: true, frontend: {matchroom: {pvpnet: true}}},
  [GAMES.pubgMobile.id]: {
    frontend: {
      matchroom: {
        deep_links: [
          // biome-ignore lint/suspicious/noTemplateCurlyInString: the app inserts the match's lobby name
          {url: 'pubgmobile://lobby/${lobbyName}', label: {en: 'Open the game'}, filters: {}},
        ],
      },
    },
  },
  [HIDDEN_GAME.id]: {core: {status: 'alpha'}},
};

/** Returns all games in the configuration service's format. */
export const getGameConfigurations = (pictures: Pictures) =>
  [...ALL_GAMES, PARENT_GAME, ...CHILD_GAMES].map(game => {
    const {core, frontend, beta} = GAME_OVERRIDES[game.id] ?? {};
    return {
      game: game.id,
      beta,
      core: {regions: game.regions, has_anticheat: false, status: 'live', ...core},
      frontend: {
        short_label: game.shortName,
        long_label: game.name,
        featured_img_s: pictures.getGameArtUrl(game),
        featured_img_m: pictures.getGameArtUrl(game),
        landing_page_img: pictures.getGameArtUrl(game),
        landing_page_bg: pictures.getCoverUrl(game),
        cover: pictures.getCoverUrl(game),
        badge: pictures.getGameIconUrl(game),
        ...frontend,
      },
    };
  });

/** The names of further game modes, besides each game's main mode. */
const EXTRA_MODES: Record<string, string[]> = {
  [GAMES.siege.id]: ['2v2', '1v1'],
  [GAMES.pubgMobile.id]: ['Solo'],
};

export const GAME_MODES = ALL_GAMES.flatMap(game =>
  [game.modeName, ...(EXTRA_MODES[game.id] ?? [])].map(name => ({game, name})),
).map(({game, name}, i) => ({
  id: makeId(30, i + 1),
  game: game.id,
  regions: game.regions,
  overview: {name, label: {en: name}, game_type: game.mode},
}));
