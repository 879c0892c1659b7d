/** A player as the users service keeps them. The first is the one that demonstrations sign in as. */
export interface Player {
  id: string;
  nickname: string;
  email: string;
  email_verified: boolean;
  country: string;
  avatar: string;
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

/** The same number gives the same id at every start. */
export function makeId(kind: number, number: number): string {
  const hex = (value: number, length: number) => value.toString(16).padStart(length, '0');
  return `${hex(kind, 8)}-5a5a-4a5a-8a5a-${hex(number, 12)}`;
}

const NICKNAMES = [
  ...['demo', 'Mirelle', 'Tarkin_9', 'northwind', 'Ostrava', 'kilo.byte', 'Jun', 'PaperTiger'],
  ...['Velvetine', 'sixpence', 'Harrow', 'Ilmari', 'dusklight', 'Oona', 'Brannoc', 'quietriot'],
  ...['Saffi', 'Marrow', 'Tilde', 'ninepin', 'Corvid', 'Ettrick', 'lumen', 'Pascal'],
];

function makePlayer(nickname: string, i: number): Player {
  return {
    id: makeId(1, i + 1),
    nickname,
    email: `${nickname.toLowerCase()}@players.test`,
    email_verified: i !== 0,
    country: ['fi', 'de', 'br', 'ph'][i % 4] as string,
    geolocation: {country_code: ['fi', 'de', 'br', 'ph'][i % 4]},
    avatar: '',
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
    games: {
      cs2: {
        game_id: makeId(9, i + 1),
        game_name: nickname,
        region: 'EU',
        skill_level: 1 + (i % 10),
        zelvan_elo: 800 + (i % 10) * 130,
        tags: [],
      },
    },
    platforms: {},
  };
}

export function seedPlayers(): Map<string, Player> {
  const players = NICKNAMES.map(makePlayer);
  const [demo, ...others] = players as [Player, ...Player[]];
  for (const friend of others.slice(0, 6)) {
    demo.friends.push(friend.id);
    friend.friends.push(demo.id);
  }
  demo.pending_friend_requests.push({user_id: (others[6] as Player).id});
  return new Map(players.map(player => [player.id, player]));
}
