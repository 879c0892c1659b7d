/**
 * The cast of the one story: who and what exists, by the ids and names under which every service
 * refers to it. Records and rules belong to the services, which seed themselves from here.
 */

/** The same kind and number give the same id at every start. Each sort of thing has its own kind. */
export function makeId(kind: number, number: number): string {
  const hex = (value: number, length: number) => value.toString(16).padStart(length, '0');
  return `${hex(kind, 8)}-5a5a-4a5a-8a5a-${hex(number, 12)}`;
}

export interface Named {
  id: string;
  name: string;
  /** Its pictures are absent, or their addresses lead nowhere. */
  picture?: 'missing' | 'broken';
}

export interface StoryGame extends Named {
  shortName: string;
  mode: '2Factions' | 'ffa';
  modeName: string;
  teamSize: number;
  /** How many teams meet in a match. */
  factions: number;
  regions: string[];
  maps: string[];
}

export const GAMES = {
  siege: {
    id: 'cs2',
    name: 'Cinder Siege 2',
    shortName: 'CS2',
    regions: ['EU', 'NA', 'SA', 'SEA'],
    mode: '2Factions',
    modeName: '5v5',
    teamSize: 5,
    factions: 2,
    maps: ['Harbour', 'Saltworks', 'Old Observatory', 'Terraces', 'Freight Yard'],
  },
  drift: {
    // An id for which the app has an icon.
    id: 'rocket_league',
    name: 'Driftline',
    shortName: 'Driftline',
    regions: ['EU', 'NA'],
    mode: '2Factions',
    modeName: '1v1',
    teamSize: 1,
    factions: 2,
    maps: [],
  },
  ember: {
    // The app gives hubs a Play tab, and standings their columns, for this id alone.
    id: 'pubgmobile',
    name: 'Last Ember',
    shortName: 'Ember',
    regions: ['EU', 'SEA'],
    mode: 'ffa',
    modeName: 'Duos',
    teamSize: 2,
    factions: 8,
    maps: [],
  },
} satisfies Record<string, StoryGame>;

export const gameOf = (id: string): StoryGame =>
  Object.values(GAMES).find(game => game.id === id) ?? GAMES.siege;

/** Configured, but offered only to players with a flag of its id. Nobody plays it yet. */
export const HIDDEN_GAME: StoryGame = {
  id: 'emberfall',
  name: 'Emberfall',
  shortName: 'Emberfall',
  regions: ['EU'],
  mode: '2Factions',
  modeName: '3v3',
  teamSize: 3,
  factions: 2,
  maps: [],
};

const NICKNAMES = [
  ...['demo', 'Mirelle', 'Tarkin_9', 'northwind', 'Ostrava', 'kilo.byte', 'Jun', 'PaperTiger'],
  ...['Velvetine', 'sixpence', 'Harrow', 'Ilmari', 'dusklight', 'Oona', 'Brannoc', 'quietriot'],
  ...['Saffi', 'Marrow', 'Tilde', 'ninepin', 'Corvid', 'Ettrick', 'lumen', 'Pascal'],
  ...['faceless', 'smudge', 'newcomer', 'صقر_الليل', 'Wren', 'Okoro', 'Ярослава', 'halfmoon'],
  ...['Teodor', 'TheUnreasonablyLongNicknameOfDoom', 'Bixby', 'Anouk'],
] as const;

export type Nickname = (typeof NICKNAMES)[number];

/** The players whom a screen gets wrong first. */
export const AWKWARD = {
  longName: 'TheUnreasonablyLongNicknameOfDoom',
  cyrillic: 'Ярослава',
  arabic: 'صقر_الليل',
  missingPicture: 'faceless',
  brokenPicture: 'smudge',
  /** Has no game, friend, team or hub: every list of theirs is empty. */
  empty: 'newcomer',
} satisfies Record<string, Nickname>;

export const playerId = (nickname: Nickname): string => makeId(1, NICKNAMES.indexOf(nickname) + 1);

/** The first is the one that demonstrations sign in as. */
export const PLAYERS: readonly Named[] = NICKNAMES.map(name => ({
  id: playerId(name),
  name,
  ...(name === AWKWARD.missingPicture && {picture: 'missing'}),
  ...(name === AWKWARD.brokenPicture && {picture: 'broken'}),
}));

const players = (...nicknames: Nickname[]): string[] => nicknames.map(playerId);

/** Players and teams that only fill ranks. Each follows from its number, so none costs anything unasked. */
export const CROWD_SIZE = 2400;
export const CROWD_TEAMS = CROWD_SIZE / 5;

const FIRST_WORDS = [
  ...['Amber', 'Brisk', 'Cobalt', 'Dire', 'Early', 'Feral', 'Gilded', 'Hollow', 'Iron', 'Jade'],
  ...['Keen', 'Lunar', 'Misty', 'Neon', 'Onyx', 'Polar', 'Quiet', 'Rogue', 'Solar', 'Tidal'],
  ...['Urban', 'Vivid', 'Wild'],
];
const SECOND_WORDS = [
  ...['Fox', 'Heron', 'Badger', 'Comet', 'Viper', 'Otter', 'Raven', 'Bison', 'Moth', 'Lynx'],
  ...['Pike', 'Nomad', 'Wasp', 'Golem', 'Kite', 'Jackal', 'Orca', 'Ranger', 'Drake', 'Hare'],
  ...['Titan'],
];
const PAIRS = FIRST_WORDS.length * SECOND_WORDS.length;

// The two lengths share no divisor, so no pair comes twice before all have come.
const wordsOf = (i: number) =>
  [FIRST_WORDS[i % FIRST_WORDS.length], SECOND_WORDS[i % SECOND_WORDS.length]] as [string, string];

/** Counted from 0. */
export function crowdPlayer(i: number): Named {
  const round = Math.floor(i / PAIRS);
  const name = wordsOf(i).join(i % 3 ? '' : '_') + (round ? round * 17 + (i % 17) : '');
  return {id: makeId(10, i), name: i % 3 ? name : name.toLowerCase()};
}

/** The ids of so many of the crowd. */
export const crowdIds = (count: number, from = 0): string[] =>
  Array.from({length: count}, (_, i) => makeId(10, from + i));

function numberIn(kind: number, size: number, id: string): number | undefined {
  const number = Number.parseInt(id.slice(-12), 16);
  return number >= 0 && number < size && id === makeId(kind, number) ? number : undefined;
}

export const crowdNumberOf = (id: string) => numberIn(10, CROWD_SIZE, id);

export interface StoryOrganizer extends Named {
  ownerId: string;
}

const organizer = (number: number, name: string, owner: Nickname): StoryOrganizer => ({
  id: makeId(11, number),
  name,
  ownerId: playerId(owner),
});

export const ORGANIZERS = {
  zelvan: organizer(1, 'ZELVAN', 'Pascal'),
  northwind: organizer(2, 'Northwind Events', 'northwind'),
  lantern: organizer(3, 'Lantern League', 'Oona'),
  basement: {...organizer(4, 'Basement LAN Society', 'faceless'), picture: 'missing'},
} satisfies Record<string, StoryOrganizer>;

interface Competition extends Named {
  game: string;
  region: string;
  organizerId: string;
}

const competition = (id: string, name: string, game: StoryGame, by: Named, region = 'EU') => ({
  id,
  name,
  game: game.id,
  region,
  organizerId: by.id,
});

export interface StoryHub extends Competition {
  /** The named members. */
  memberIds: string[];
  /** So many of the crowd are members too, from its first on. */
  crowd: number;
}

export const hubId = (number: number): string => makeId(2, number);

const REGULARS = players('Mirelle', 'Tarkin_9', 'northwind', 'Ostrava', 'Jun', 'Harrow', 'Saffi');
const EVERYBODY = PLAYERS.filter(({name}) => name !== AWKWARD.empty).map(({id}) => id);

export const HUBS = {
  evening: {
    ...competition(hubId(1), 'Evening Club', GAMES.siege, ORGANIZERS.northwind),
    memberIds: [playerId('demo'), ...REGULARS],
    crowd: 52,
  },
  /** 2,000 members. */
  openLeague: {
    ...competition(hubId(2), 'Open League', GAMES.siege, ORGANIZERS.zelvan),
    memberIds: EVERYBODY,
    crowd: 2000 - EVERYBODY.length,
  },
  nightOwls: {
    ...competition(hubId(3), 'Night Owls', GAMES.siege, ORGANIZERS.lantern, 'SEA'),
    memberIds: players('demo', 'Oona', 'dusklight', 'صقر_الليل', 'Ярослава'),
    crowd: 24,
  },
  pitLane: {
    ...competition(hubId(4), 'Pit Lane', GAMES.drift, ORGANIZERS.lantern),
    memberIds: players('Oona', 'Mirelle', 'sixpence'),
    crowd: 130,
  },
  campfire: {
    ...competition(
      hubId(5),
      'The Campfire at the Very End of the Longest Night of the Year',
      GAMES.ember,
      ORGANIZERS.basement,
    ),
    picture: 'broken',
    memberIds: players('faceless'),
    crowd: 0,
  },
  /** The one of the demo player's hubs that has a Play tab. */
  emberNights: {
    ...competition(hubId(10), 'Ember Nights', GAMES.ember, ORGANIZERS.zelvan),
    memberIds: [playerId('demo'), ...REGULARS],
    crowd: 180,
  },
  /** By invitation only. */
  innerCircle: {
    ...competition(hubId(7), 'Inner Circle', GAMES.ember, ORGANIZERS.northwind),
    memberIds: players('northwind', 'Mirelle'),
    crowd: 30,
  },
  /** For the best of another region. */
  topFlight: {
    ...competition(hubId(8), 'Top Flight', GAMES.siege, ORGANIZERS.zelvan, 'NA'),
    memberIds: players('Pascal'),
    crowd: 40,
  },
  /** Full. */
  smallTable: {
    ...competition(hubId(9), 'Small Table', GAMES.drift, ORGANIZERS.basement),
    memberIds: [],
    crowd: 20,
  },
  /** Its captains pick the teams and the map, and report the result. */
  captainsTable: {
    // The hub that the app advertises on this game's page.
    ...competition(
      'd6a2e59f-b32b-4a2b-be41-4bfe3dc08c02',
      'Captains’ Table',
      GAMES.ember,
      ORGANIZERS.northwind,
    ),
    memberIds: players('Oona', 'Mirelle'),
    crowd: 70,
  },
} satisfies Record<string, StoryHub>;

export interface StoryTeam extends Named {
  tag: string;
  game: string;
  /** The first is its leader. */
  memberIds: string[];
}

const team = (number: number, name: string, tag: string, ...members: Nickname[]): StoryTeam => ({
  id: makeId(12, number),
  name,
  tag,
  game: GAMES.siege.id,
  memberIds: players(...members),
});

export const TEAMS = {
  /** The demo player leads it; it has one to spare. */
  fiveAlive: team(
    1,
    'Five Alive',
    'FIVE',
    'demo',
    'Mirelle',
    'Tarkin_9',
    'Ostrava',
    'kilo.byte',
    'Jun',
  ),
  /** Has invited the demo player. */
  paperTigers: team(
    2,
    'Paper Tigers',
    'PAPR',
    'PaperTiger',
    'Velvetine',
    'sixpence',
    'Harrow',
    'Ilmari',
  ),
  duskPatrol: team(
    3,
    'Dusk Patrol',
    'DUSK',
    'dusklight',
    'Brannoc',
    'quietriot',
    'Saffi',
    'Marrow',
  ),
  aurora: team(4, 'Северное сияние', 'СИЯ', 'Ярослава', 'Tilde', 'ninepin', 'Corvid', 'Teodor'),
  falcons: team(5, 'صقور الصحراء', 'SQR', 'صقر_الليل', 'Ettrick', 'lumen', 'Wren', 'Okoro'),
  /** Too few for a match. */
  committee: {
    ...team(
      6,
      'The International Committee for Rushing the Wrong Site',
      'ICRWS',
      'TheUnreasonablyLongNicknameOfDoom',
      'faceless',
      'smudge',
    ),
    picture: 'missing',
  },
  /** The demo player is a plain member. */
  kindling: {...team(7, 'Kindling', 'KNDL', 'Mirelle', 'demo'), game: GAMES.ember.id},
} satisfies Record<string, StoryTeam>;

/** Five of the crowd, who are in no other team. Counted from 0. */
export function crowdTeam(i: number): StoryTeam {
  const [first, second] = wordsOf(i * 5 + 2);
  return {
    id: makeId(13, i),
    name: `${first} ${second}${second.endsWith('x') ? 'es' : 's'}`,
    tag: (first.slice(0, 2) + second.slice(0, 2)).toUpperCase(),
    game: GAMES.siege.id,
    memberIds: crowdIds(5, i * 5),
  };
}

export const crowdTeamNumberOf = (id: string) => numberIn(13, CROWD_TEAMS, id);

export type StoryTournament = Competition;

export const tournamentId = (number: number): string => makeId(14, number);

/** Those that others speak of. The tournaments' service has more. */
export const TOURNAMENTS = {
  /** About to begin, and Five Alive has joined. */
  winterCup: competition(tournamentId(1), 'Winter Cup', GAMES.siege, ORGANIZERS.northwind),
  /** Open, and the demo player hasn't joined. */
  nightOpen: competition(tournamentId(2), 'Night Open', GAMES.siege, ORGANIZERS.lantern),
  /** Under way, with 128 teams. */
  grandMasters: competition(tournamentId(3), 'Grand Masters', GAMES.siege, ORGANIZERS.zelvan),
  /** Over, and Five Alive took part. */
  autumnClash: competition(tournamentId(4), 'Autumn Clash', GAMES.siege, ORGANIZERS.northwind),
  hairpinSprint: competition(tournamentId(5), 'Hairpin Sprint', GAMES.drift, ORGANIZERS.lantern),
  emberRoyale: competition(tournamentId(6), 'Ember Royale', GAMES.ember, ORGANIZERS.zelvan),
} satisfies Record<string, StoryTournament>;

/** What notifications name before their services exist. The post and the comment are the demo player's. */
export const POSTS = {clutch: {id: makeId(7, 1), commentId: makeId(8, 1)}};
export const MISSIONS = {
  fiveWins: {id: makeId(15, 1), name: 'Five wins in a row', organizerId: ORGANIZERS.northwind.id},
};
