/*
 * Builds complete player accounts from a story entity and a number. Nearly every varying field is
 * computed from that number with remainders, so the same player looks the same on each start. The
 * named players are numbered from 0 in story order, and crowd players continue after them. The
 * accounts are plain mutable objects, which other classes such as `Memberships` change directly.
 */
import type {Pictures} from './pictures';
import {EDGE_CASE_PLAYERS, GAMES, getCrowdPlayer, makeId, type NamedEntity, PLAYERS} from './story';

/** A player in the user service's format. */
export interface Player {
  id: string;
  nickname: string;
  email: string;
  email_verified: boolean;
  country: string;
  avatar: string;
  cover_image_url: string;
  birthdate: {date: string; month: string; year: string};
  settings: {language: string};
  roles: string[];
  tags: string[];
  /**
   * The initial value decides whether `Memberships` seeds a premium subscription. After a
   * purchase, end or pause it is overwritten from the subscriptions.
   */
  memberships: string[];
  friends: string[];
  pending_friend_requests: {user_id: string}[];
  pending_friendship: {user_id: string}[];
  zelvan_points: number;
  matching_sound: string;
  games: Record<string, GameAccount>;
  platforms: Record<string, unknown>;
  /**
   * Lets accounts carry extra fields such as `verified` and `timezone`. Code that reads them gets
   * `unknown`.
   */
  [field: string]: unknown;
}

export interface GameAccount {
  game_id: string;
  game_name: string;
  region: string;
  skill_level: number;
  zelvan_elo: number;
  tags: string[];
}

function createGameAccounts(nickname: string, playerIndex: number): Player['games'] {
  const accounts = Object.values(GAMES).map(({id}, gameIndex) => {
    // Spreads levels over the games: player 4 gets step 4 in the first game, 7 in the second and 0
    // in the third. Steps 0 to 9 become levels 1 to 10 and ratings 800 to 1970, so level and
    // rating rise together.
    const step = (playerIndex + 3 * gameIndex) % 10;
    // The number for `game_id` gives each game its own block of 65,536, so accounts don't share a
    // number while player indexes stay below that. Player 0 has 1 in the first game and 65,537 in
    // the second.
    const account: GameAccount = {
      game_id: makeId(9, gameIndex * 0x10000 + playerIndex + 1),
      game_name: nickname,
      region: 'EU',
      skill_level: 1 + step,
      zelvan_elo: 800 + step * 130,
      tags: [],
    };
    return [id, account];
  });
  return Object.fromEntries(accounts);
}

/** Creates links to the player's accounts on other platforms. */
const createExternalProfiles = (playerIndex: number, websiteUrl: string) => ({
  platforms: {
    steam: {
      id: `STEAM_0:1:${playerIndex}`,
      id64: `765611970000${String(playerIndex).padStart(5, '0')}`,
    },
  },
  streaming: {twitch_id: `sandbox_player_${playerIndex}`},
  socials: {youtube: {value: `${websiteUrl}/videos/player${playerIndex}`}},
});

/**
 * A nickname with characters other than letters, digits, underscores and dots can't serve as an
 * email name, so the player's number is used. In `created_at`, months above 11 roll over into
 * later years: player 13 gets month 13 and day 14, which is 14 February 2022. Days stop at 27, so
 * none spills into the next month.
 */
function createPlayer(storyPlayer: NamedEntity, playerIndex: number, pictures: Pictures): Player {
  const {id, name: nickname} = storyPlayer;
  return {
    id,
    nickname,
    email: `${/^[\w.]+$/.test(nickname) ? nickname.toLowerCase() : `player${playerIndex}`}@players.test`,
    email_verified: playerIndex !== 0,
    country: ['fi', 'de', 'br', 'ph'][playerIndex % 4] as string,
    geolocation: {country_code: ['fi', 'de', 'br', 'ph'][playerIndex % 4]},
    avatar: pictures.getAvatarUrl(storyPlayer),
    cover_image_url: pictures.getCoverUrl(storyPlayer),
    birthdate: {date: '14', month: '3', year: '1998'},
    settings: {language: 'en'},
    roles: [],
    tags: [],
    // Don't choose every third player, because these are offline (see `ScriptedChatPlayers`).
    memberships: [playerIndex % 4 < 2 ? 'premium' : 'free'],
    friends: [],
    pending_friend_requests: [],
    pending_friendship: [],
    zelvan_points: 1200 + playerIndex * 35,
    matching_sound: 'found-tone',
    games: nickname === EDGE_CASE_PLAYERS.empty ? {} : createGameAccounts(nickname, playerIndex),
    platforms: {},
    user_type: 'user',
    verified: playerIndex % 5 === 1,
    created_at: new Date(Date.UTC(2021, playerIndex % 48, 1 + (playerIndex % 27))).toISOString(),
    timezone: '1.0',
    ...(nickname !== EDGE_CASE_PLAYERS.empty && {flag: GAMES.siege.id}),
    ...(playerIndex < PLAYERS.length &&
      playerIndex % 2 === 1 &&
      createExternalProfiles(playerIndex, pictures.origin)),
  };
}

/**
 * The offset keeps crowd numbers apart from those of named players. It also means that crowd
 * players get no external profiles.
 */
export const createCrowdPlayer = (number: number, pictures: Pictures): Player =>
  createPlayer(getCrowdPlayer(number), PLAYERS.length + number, pictures);

/**
 * The map keeps the story order, which decides ties in searches and recommendations.
 */
export function createSeededPlayers(pictures: Pictures): Map<string, Player> {
  const players = PLAYERS.map((storyPlayer, i) => createPlayer(storyPlayer, i, pictures));
  return new Map(players.map(player => [player.id, player]));
}
