import {
  GAMES,
  getTournamentId,
  ORGANIZERS,
  type StoryGame,
  type StoryTeam,
  type StoryTournament,
  TEAMS,
  TOURNAMENTS,
} from '../story';
import type {FormatName} from './formats';

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long before the start of the tournament each phase begins. */
export const PHASE_LEAD_MS = {join: 7 * DAY, checkin: HOUR, seeding: 15 * MINUTE, started: 0};

export type TournamentStatus =
  'created' | 'join' | 'checkin' | 'seeding' | 'started' | 'finished' | 'cancelled';

export interface JoinChecks {
  minSkillLevel?: number;
  maxSkillLevel?: number;
  minAge?: number;
  memberships?: string[];
  whitelistGeoCountries?: string[];
  emailVerified?: boolean;
}

/** The initial state of a tournament. */
export interface TournamentSeed extends StoryTournament {
  type: FormatName;
  status: TournamentStatus;
  /** Time in ms from the first request for the tournament to its start. Can be negative. */
  startsIn: number;
  /** The number of entries, including `teams`. */
  joined: number;
  slots: number;
  teams?: StoryTeam[];
  /** The number of finished rounds if the tournament is in progress. */
  roundsPlayed?: number;
  isEasyJoin?: boolean;
  hasCheckIn?: boolean;
  hasPreRegistration?: boolean;
  hasScreening?: boolean;
  joinQueue?: 'optional' | 'only';
  checks?: JoinChecks;
}

const {fiveAlive, paperTigers, duskPatrol, aurora, falcons, kindling} = TEAMS;
const RIVALS = [paperTigers, duskPatrol, aurora, falcons];

let lastTournamentNumber = Object.keys(TOURNAMENTS).length;

function createStoryTournament(
  name: string,
  game: StoryGame = GAMES.siege,
  region = 'EU',
): StoryTournament {
  const organizers = Object.values(ORGANIZERS);
  lastTournamentNumber += 1;
  const organizerId = organizers[lastTournamentNumber % organizers.length]?.id ?? '';
  return {id: getTournamentId(lastTournamentNumber), name, game: game.id, region, organizerId};
}

const createSeed = (
  story: StoryTournament,
  startsInHours: number,
  overrides?: Partial<TournamentSeed>,
): TournamentSeed => ({
  ...story,
  type: 'bracket',
  status: 'join',
  startsIn: startsInHours * HOUR,
  joined: 5,
  slots: 16,
  ...overrides,
});

const SERIES: [FormatName, string, StoryGame][] = [
  ['bracket', 'Knockout', GAMES.siege],
  ['doubleElimination', 'Second Chance', GAMES.siege],
  ['roundRobin', 'Carousel', GAMES.siege],
  ['swiss', 'Alpine', GAMES.drift],
  ['stage', 'Wildfire', GAMES.pubgMobile],
  ['ffaLeague', 'Hearth League', GAMES.pubgMobile],
];

export const SEEDS: readonly TournamentSeed[] = [
  createSeed(TOURNAMENTS.winterCup, 0.75, {
    status: 'checkin',
    hasCheckIn: true,
    joined: 12,
    teams: [fiveAlive, ...RIVALS],
  }),
  createSeed(TOURNAMENTS.nightOpen, 5, {isEasyJoin: true, hasCheckIn: true, joinQueue: 'optional'}),
  createSeed(TOURNAMENTS.grandMasters, -2, {
    status: 'started',
    joined: 128,
    slots: 128,
    roundsPlayed: 2,
    teams: RIVALS,
  }),
  createSeed(TOURNAMENTS.autumnClash, -20 * 24, {
    type: 'doubleElimination',
    status: 'finished',
    // The app opens the winners' screen only from the team panel, which requires easy join.
    isEasyJoin: true,
    joined: 8,
    slots: 8,
    teams: [fiveAlive, ...RIVALS],
  }),
  createSeed(TOURNAMENTS.hairpinSprint, 3, {type: 'swiss', joined: 21, slots: 32}),
  createSeed(TOURNAMENTS.emberRoyale, -1, {
    type: 'stage',
    status: 'started',
    joined: 32,
    slots: 32,
    roundsPlayed: 1,
    teams: [kindling],
  }),

  // Tournaments for each way to join.
  createSeed(createStoryTournament('Lone Wolves'), 4, {joinQueue: 'only'}),
  createSeed(createStoryTournament('Premade Masters'), 26, {
    type: 'doubleElimination',
    teams: RIVALS,
  }),
  createSeed(createStoryTournament('Early Birds'), 50, {
    isEasyJoin: true,
    hasPreRegistration: true,
    hasCheckIn: true,
  }),
  createSeed(createStoryTournament('Campus Series'), 30, {isEasyJoin: true, hasScreening: true}),
  createSeed(createStoryTournament('Pit Stop Trials', GAMES.drift), 8, {hasScreening: true}),
  createSeed(createStoryTournament('Spring Invitational'), 10 * 24, {status: 'created', joined: 0}),
  createSeed(createStoryTournament('Lunch Break Cup'), 0.2, {status: 'seeding', joined: 16}),
  createSeed(
    createStoryTournament('The Tournament That Was Called Off Because Nobody Brought a Cable'),
    -30,
    {
      status: 'cancelled',
      joined: 1,
    },
  ),

  // Tournaments for each reason why a player can't join.
  createSeed(createStoryTournament('Full House'), 6, {joined: 8, slots: 8, isEasyJoin: true}),
  createSeed(createStoryTournament('Top Floor', GAMES.drift), 7, {
    checks: {minSkillLevel: 8, maxSkillLevel: 10},
  }),
  createSeed(createStoryTournament('Prairie Open', GAMES.drift, 'NA'), 10, {
    organizerId: ORGANIZERS.zelvan.id,
  }),
  createSeed(createStoryTournament('Copa do Brasil', GAMES.drift), 12, {
    checks: {whitelistGeoCountries: ['BR', 'PT']},
  }),
  createSeed(createStoryTournament('Veterans’ Night', GAMES.drift), 28, {checks: {minAge: 40}}),
  createSeed(createStoryTournament('Signed and Sealed', GAMES.drift), 31, {
    checks: {emailVerified: true},
  }),
  createSeed(createStoryTournament('Premium Evening'), 9, {
    isEasyJoin: true,
    checks: {memberships: ['premium']},
  }),

  // Each format before, during and after the tournament, with 3 and with 128 entries.
  ...SERIES.flatMap(([type, name, game], i) =>
    [3, 128].flatMap(joined => {
      const createEdition = (
        edition: string,
        status: TournamentStatus,
        startsIn: number,
      ): TournamentSeed => ({
        ...createStoryTournament(`${name} ${joined === 3 ? 'Trio' : '128'} ${edition}`, game),
        type,
        status,
        startsIn,
        joined,
        slots: joined === 3 ? 4 : joined,
        // With 3 entries, a free-for-all has a single match, which must not be over yet.
        roundsPlayed: type === 'stage' && joined === 3 ? 0 : 1,
      });
      return [
        createEdition('III', 'join', (1 + i) * DAY),
        createEdition('II', 'started', -HOUR),
        createEdition('I', 'finished', -(2 + i) * DAY),
      ];
    }),
  ),

  // A tournament with very long lists of participants and results.
  createSeed(createStoryTournament('Thousand Laps', GAMES.drift), -9 * 24, {
    status: 'finished',
    joined: 1000,
    slots: 1024,
  }),

  // Rare cases of easy join, such as a waiting list.
  createSeed(createStoryTournament('Campfire Duos', GAMES.pubgMobile), 11, {
    type: 'stage',
    isEasyJoin: true,
  }),
  createSeed(createStoryTournament('Waiting List'), 0.8, {
    status: 'checkin',
    joined: 12,
    slots: 8,
    isEasyJoin: true,
    hasPreRegistration: true,
    hasCheckIn: true,
  }),
  createSeed(createStoryTournament('Second Thoughts'), 52, {
    isEasyJoin: true,
    hasPreRegistration: true,
  }),
];
