/**
 * The players, teams, hubs and tournaments of the sandbox. All services use these IDs and names, so
 * that they refer to the same entities, and create their own records from them.
 */

/** Returns an ID that is the same at every start. `kind` stands for the type of entity. */
export function makeId(kind: number, number: number): string {
  const toHex = (value: number, length: number) => value.toString(16).padStart(length, '0');
  return `${toHex(kind, 8)}-5a5a-4a5a-8a5a-${toHex(number, 12)}`;
}

export interface NamedEntity {
  id: string;
  name: string;
  /** Whether the entity has no picture, or one whose URL returns 404. */
  picture?: 'missing' | 'broken';
}

export interface StoryGame extends NamedEntity {
  shortName: string;
  mode: '2Factions' | 'ffa';
  modeName: string;
  teamSize: number;
  /** The number of teams in a match. */
  factions: number;
  regions: string[];
  maps: string[];
  /** Whether the app lists the game under "Other" instead of "Mobile". */
  isDesktopOnly?: boolean;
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
    // The app has an icon for this ID.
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
  pubgMobile: {
    // The app shows the Play tab of hubs and some columns of standings only for this game ID, and
    // some of its texts contain the game's name.
    id: 'pubgmobile',
    name: 'PUBG Mobile',
    shortName: 'PUBG Mobile',
    regions: ['EU', 'SEA'],
    mode: 'ffa',
    modeName: 'Duos',
    teamSize: 2,
    factions: 8,
    maps: [],
  },
} satisfies Record<string, StoryGame>;

export const getGame = (id: string): StoryGame =>
  Object.values(GAMES).find(game => game.id === id) ?? GAMES.siege;

/** The app hides this game unless the player has a feature flag of the same ID. */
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

const createUnplayedGame = (id: string, name: string, teamSize: number): StoryGame => ({
  id,
  name,
  shortName: name,
  regions: ['EU', 'NA'],
  mode: '2Factions',
  modeName: `${teamSize}v${teamSize}`,
  teamSize,
  factions: 2,
  maps: [],
});
const createDesktopGame = (id: string, name: string, teamSize: number): StoryGame => ({
  ...createUnplayedGame(id, name, teamSize),
  isDesktopOnly: true,
});

/**
 * These games fill the list of games. They have no players, hubs or tournaments, so their pages are
 * empty.
 */
export const UNPLAYED_GAMES = {
  backpost: createUnplayedGame('backpost', 'Backpost 27', 1),
  crookhand: createUnplayedGame('crookhand', 'Crookhand', 1),
  ironquay: createDesktopGame('ironquay', 'Ironquay', 3),
  hexharrow: createDesktopGame('hexharrow', 'Hexharrow', 5),
  tinMarshal: createDesktopGame('tin_marshal', 'Tin Marshal', 4),
  outerMooring: createDesktopGame('outer_mooring', 'Outer Mooring', 2),
  clinchmoor: createDesktopGame('clinchmoor', 'Clinchmoor', 1),
  scrapsaddle: createDesktopGame('scrapsaddle', 'Scrapsaddle', 3),
} satisfies Record<string, StoryGame>;

const NICKNAMES = [
  ...['demo', 'Mirelle', 'Tarkin_9', 'northwind', 'Ostrava', 'kilo.byte', 'Jun', 'PaperTiger'],
  ...['Velvetine', 'sixpence', 'Harrow', 'Ilmari', 'dusklight', 'Oona', 'Brannoc', 'quietriot'],
  ...['Saffi', 'Marrow', 'Tilde', 'ninepin', 'Corvid', 'Ettrick', 'lumen', 'Pascal'],
  ...['faceless', 'smudge', 'newcomer', 'صقر_الليل', 'Wren', 'Okoro', 'Ярослава', 'halfmoon'],
  ...['Teodor', 'TheUnreasonablyLongNicknameOfDoom', 'Bixby', 'Anouk'],
] as const;

export type Nickname = (typeof NICKNAMES)[number];

/** Players whose name, picture or empty lists are difficult to display. */
export const EDGE_CASE_PLAYERS = {
  longName: 'TheUnreasonablyLongNicknameOfDoom',
  cyrillic: 'Ярослава',
  arabic: 'صقر_الليل',
  missingPicture: 'faceless',
  brokenPicture: 'smudge',
  /** This player has no games, friends, teams or hubs, so all of their lists are empty. */
  empty: 'newcomer',
} satisfies Record<string, Nickname>;

export const getPlayerId = (nickname: Nickname): string =>
  makeId(1, NICKNAMES.indexOf(nickname) + 1);

/** The named players. The first one is the demo player. */
export const PLAYERS: readonly NamedEntity[] = NICKNAMES.map(name => ({
  id: getPlayerId(name),
  name,
  ...(name === EDGE_CASE_PLAYERS.missingPicture && {picture: 'missing'}),
  ...(name === EDGE_CASE_PLAYERS.brokenPicture && {picture: 'broken'}),
}));

const getPlayerIds = (...nicknames: Nickname[]): string[] => nicknames.map(getPlayerId);

/** The number of generated players, who fill long lists. They are created only when needed. */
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
const WORD_PAIR_COUNT = FIRST_WORDS.length * SECOND_WORDS.length;

// The lists' lengths have no common divisor, so all pairs are used before one is repeated.
const getNameWords = (i: number) =>
  [FIRST_WORDS[i % FIRST_WORDS.length], SECOND_WORDS[i % SECOND_WORDS.length]] as [string, string];

/** Returns the generated player with the number `i`, which starts at 0. */
export function getCrowdPlayer(i: number): NamedEntity {
  const words = getNameWords(i);
  const name = i % 3 ? words.join('') : words.join('_').toLowerCase();
  // Once all word pairs are used, a number keeps the names unique.
  const repetition = Math.floor(i / WORD_PAIR_COUNT);
  const suffix = repetition ? repetition * 17 + (i % 17) : '';
  return {id: makeId(10, i), name: `${name}${suffix}`};
}

/** Returns the IDs of `count` generated players, starting with the number `from`. */
export const getCrowdIds = (count: number, from = 0): string[] =>
  Array.from({length: count}, (_, i) => makeId(10, from + i));

function parseNumber(kind: number, size: number, id: string): number | undefined {
  const number = Number.parseInt(id.slice(-12), 16);
  return number >= 0 && number < size && id === makeId(kind, number) ? number : undefined;
}

export const getCrowdNumber = (id: string) => parseNumber(10, CROWD_SIZE, id);

export interface StoryOrganizer extends NamedEntity {
  ownerId: string;
}

const createOrganizer = (number: number, name: string, owner: Nickname): StoryOrganizer => ({
  id: makeId(11, number),
  name,
  ownerId: getPlayerId(owner),
});

export const ORGANIZERS = {
  zelvan: createOrganizer(1, 'ZELVAN', 'Pascal'),
  northwind: createOrganizer(2, 'Northwind Events', 'northwind'),
  lantern: createOrganizer(3, 'Lantern League', 'Oona'),
  basement: {...createOrganizer(4, 'Basement LAN Society', 'faceless'), picture: 'missing'},
} satisfies Record<string, StoryOrganizer>;

interface StoryCompetition extends NamedEntity {
  game: string;
  region: string;
  organizerId: string;
}

const createCompetition = (
  id: string,
  name: string,
  game: StoryGame,
  organizer: NamedEntity,
  region = 'EU',
) => ({
  id,
  name,
  game: game.id,
  region,
  organizerId: organizer.id,
});

export interface StoryHub extends StoryCompetition {
  /** The members among the named players. */
  memberIds: string[];
  /** The number of generated players who are members. They are always the first ones. */
  crowd: number;
}

export const getHubId = (number: number): string => makeId(2, number);

const REGULAR_IDS = getPlayerIds(
  'Mirelle',
  'Tarkin_9',
  'northwind',
  'Ostrava',
  'Jun',
  'Harrow',
  'Saffi',
);
const ALL_MEMBER_IDS = PLAYERS.filter(({name}) => name !== EDGE_CASE_PLAYERS.empty).map(
  ({id}) => id,
);

export const HUBS = {
  evening: {
    ...createCompetition(getHubId(1), 'Evening Club', GAMES.siege, ORGANIZERS.northwind),
    memberIds: [getPlayerId('demo'), ...REGULAR_IDS],
    crowd: 52,
  },
  /** This hub has 2,000 members, to test long lists. */
  openLeague: {
    ...createCompetition(getHubId(2), 'Open League', GAMES.siege, ORGANIZERS.zelvan),
    memberIds: ALL_MEMBER_IDS,
    crowd: 2000 - ALL_MEMBER_IDS.length,
  },
  nightOwls: {
    ...createCompetition(getHubId(3), 'Night Owls', GAMES.siege, ORGANIZERS.lantern, 'SEA'),
    memberIds: getPlayerIds('demo', 'Oona', 'dusklight', 'صقر_الليل', 'Ярослава'),
    crowd: 24,
  },
  pitLane: {
    ...createCompetition(getHubId(4), 'Pit Lane', GAMES.drift, ORGANIZERS.lantern),
    memberIds: getPlayerIds('Oona', 'Mirelle', 'sixpence'),
    crowd: 130,
  },
  campfire: {
    ...createCompetition(
      getHubId(5),
      'The Campfire at the Very End of the Longest Night of the Year',
      GAMES.pubgMobile,
      ORGANIZERS.basement,
    ),
    picture: 'broken',
    memberIds: getPlayerIds('faceless'),
    crowd: 0,
  },
  /** The only one of the demo player's hubs that has a Play tab. */
  emberNights: {
    ...createCompetition(getHubId(10), 'Ember Nights', GAMES.pubgMobile, ORGANIZERS.zelvan),
    memberIds: [getPlayerId('demo'), ...REGULAR_IDS],
    crowd: 180,
  },
  /** Players can join this hub only by invitation. */
  innerCircle: {
    ...createCompetition(getHubId(7), 'Inner Circle', GAMES.pubgMobile, ORGANIZERS.northwind),
    memberIds: getPlayerIds('northwind', 'Mirelle'),
    crowd: 30,
  },
  /** This hub rejects players with a low skill level and from other regions. */
  topFlight: {
    ...createCompetition(getHubId(8), 'Top Flight', GAMES.siege, ORGANIZERS.zelvan, 'NA'),
    memberIds: getPlayerIds('Pascal'),
    crowd: 40,
  },
  /** This hub is full. */
  smallTable: {
    ...createCompetition(getHubId(9), 'Small Table', GAMES.drift, ORGANIZERS.basement),
    memberIds: [],
    crowd: 20,
  },
  /** In this hub, the captains pick the teams and the map, and report the result. */
  pubgMobileCommunity: {
    // The app advertises the hub with this ID and name on the game's page.
    ...createCompetition(
      'd6a2e59f-b32b-4a2b-be41-4bfe3dc08c02',
      'PUBG Mobile Community',
      GAMES.pubgMobile,
      ORGANIZERS.northwind,
    ),
    memberIds: getPlayerIds('Oona', 'Mirelle'),
    crowd: 70,
  },
} satisfies Record<string, StoryHub>;

export interface StoryTeam extends NamedEntity {
  tag: string;
  game: string;
  /** The first member is the team's leader. */
  memberIds: string[];
}

const createTeam = (
  number: number,
  name: string,
  tag: string,
  ...members: Nickname[]
): StoryTeam => ({
  id: makeId(12, number),
  name,
  tag,
  game: GAMES.siege.id,
  memberIds: getPlayerIds(...members),
});

export const TEAMS = {
  /** The demo player leads this team, which has one player more than a match needs. */
  fiveAlive: createTeam(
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
  /** This team has invited the demo player. */
  paperTigers: createTeam(
    2,
    'Paper Tigers',
    'PAPR',
    'PaperTiger',
    'Velvetine',
    'sixpence',
    'Harrow',
    'Ilmari',
  ),
  duskPatrol: createTeam(
    3,
    'Dusk Patrol',
    'DUSK',
    'dusklight',
    'Brannoc',
    'quietriot',
    'Saffi',
    'Marrow',
  ),
  aurora: createTeam(
    4,
    'Северное сияние',
    'СИЯ',
    'Ярослава',
    'Tilde',
    'ninepin',
    'Corvid',
    'Teodor',
  ),
  falcons: createTeam(5, 'صقور الصحراء', 'SQR', 'صقر_الليل', 'Ettrick', 'lumen', 'Wren', 'Okoro'),
  /** This team has too few players for a match. */
  committee: {
    ...createTeam(
      6,
      'The International Committee for Rushing the Wrong Site',
      'ICRWS',
      'TheUnreasonablyLongNicknameOfDoom',
      'faceless',
      'smudge',
    ),
    picture: 'missing',
  },
  /** The demo player is a member of this team, but not its leader. */
  kindling: {...createTeam(7, 'Kindling', 'KNDL', 'Mirelle', 'demo'), game: GAMES.pubgMobile.id},
} satisfies Record<string, StoryTeam>;

/** Returns the generated team with the number `i`. Its five players are in no other team. */
export function getCrowdTeam(i: number): StoryTeam {
  const [first, second] = getNameWords(i * 5 + 2);
  return {
    id: makeId(13, i),
    name: `${first} ${second}${second.endsWith('x') ? 'es' : 's'}`,
    tag: (first.slice(0, 2) + second.slice(0, 2)).toUpperCase(),
    game: GAMES.siege.id,
    memberIds: getCrowdIds(5, i * 5),
  };
}

export const getCrowdTeamNumber = (id: string) => parseNumber(13, CROWD_TEAMS, id);

export type StoryTournament = StoryCompetition;

export const getTournamentId = (number: number): string => makeId(14, number);

/** The tournaments that other services refer to. `tournaments/seeds.ts` adds further ones. */
export const TOURNAMENTS = {
  /** This tournament is about to start, and the team Five Alive has joined. */
  winterCup: createCompetition(getTournamentId(1), 'Winter Cup', GAMES.siege, ORGANIZERS.northwind),
  /** This tournament is open, and the demo player hasn't joined. */
  nightOpen: createCompetition(getTournamentId(2), 'Night Open', GAMES.siege, ORGANIZERS.lantern),
  /** This tournament is in progress, with 128 teams. */
  grandMasters: createCompetition(
    getTournamentId(3),
    'Grand Masters',
    GAMES.siege,
    ORGANIZERS.zelvan,
  ),
  /** This tournament is over, and the team Five Alive took part. */
  autumnClash: createCompetition(
    getTournamentId(4),
    'Autumn Clash',
    GAMES.siege,
    ORGANIZERS.northwind,
  ),
  hairpinSprint: createCompetition(
    getTournamentId(5),
    'Hairpin Sprint',
    GAMES.drift,
    ORGANIZERS.lantern,
  ),
  emberRoyale: createCompetition(
    getTournamentId(6),
    'Ember Royale',
    GAMES.pubgMobile,
    ORGANIZERS.zelvan,
  ),
} satisfies Record<string, StoryTournament>;

/** The demo player's post and comment, which notifications refer to. */
export const POSTS = {clutch: {id: makeId(7, 1), commentId: makeId(8, 1)}};
export const MISSIONS = {
  fiveWins: {id: makeId(15, 1), name: 'Five wins in a row', organizerId: ORGANIZERS.northwind.id},
};
