import type {Pictures} from './pictures';
import {AWKWARD, crowdPlayer, GAMES, makeId, type Named, PLAYERS} from './story';

/** A player as the users service keeps them. The first is the one that demonstrations sign in as. */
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
  memberships: string[];
  friends: string[];
  pending_friend_requests: {user_id: string}[];
  pending_friendship: {user_id: string}[];
  zelvan_points: number;
  matching_sound: string;
  games: Record<string, GameAccount>;
  platforms: Record<string, unknown>;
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

function makeGameAccounts(nickname: string, i: number): Player['games'] {
  const accounts = Object.values(GAMES).map(({id}, nth) => {
    const step = (i + 3 * nth) % 10;
    const account: GameAccount = {
      game_id: makeId(9, nth * 0x10000 + i + 1),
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

/** Where else a player can be found. */
const makeLinks = (i: number) => ({
  platforms: {steam: {id: `STEAM_0:1:${i}`, id64: `765611970000${String(i).padStart(5, '0')}`}},
  streaming: {twitch_id: `sandbox_player_${i}`},
  socials: {youtube: {value: `https://video.test/player${i}`}},
});

function makePlayer(named: Named, i: number, pictures: Pictures): Player {
  const {id, name: nickname} = named;
  return {
    id,
    nickname,
    email: `${/^[\w.]+$/.test(nickname) ? nickname.toLowerCase() : `player${i}`}@players.test`,
    email_verified: i !== 0,
    country: ['fi', 'de', 'br', 'ph'][i % 4] as string,
    geolocation: {country_code: ['fi', 'de', 'br', 'ph'][i % 4]},
    avatar: pictures.avatar(named),
    cover_image_url: pictures.cover(named),
    birthdate: {date: '14', month: '3', year: '1998'},
    settings: {language: 'en'},
    roles: [],
    tags: [],
    memberships: [i % 3 === 0 ? 'premium' : 'free'],
    friends: [],
    pending_friend_requests: [],
    pending_friendship: [],
    zelvan_points: 1200 + i * 35,
    matching_sound: 'found-tone',
    games: nickname === AWKWARD.empty ? {} : makeGameAccounts(nickname, i),
    platforms: {},
    user_type: 'user',
    verified: i % 5 === 1,
    created_at: new Date(Date.UTC(2021, i % 48, 1 + (i % 27))).toISOString(),
    timezone: '1.0',
    ...(nickname !== AWKWARD.empty && {flag: GAMES.siege.id}),
    ...(i < PLAYERS.length && i % 2 === 1 && makeLinks(i)),
  };
}

export const makeCrowdPlayer = (number: number, pictures: Pictures): Player =>
  makePlayer(crowdPlayer(number), PLAYERS.length + number, pictures);

export function seedPlayers(pictures: Pictures): Map<string, Player> {
  const players = PLAYERS.map((named, i) => makePlayer(named, i, pictures));
  return new Map(players.map(player => [player.id, player]));
}
