import {
  GAMES,
  ORGANIZERS,
  type StoryGame,
  type StoryTeam,
  type StoryTournament,
  TEAMS,
  TOURNAMENTS,
  tournamentId,
} from '../story';
import type {FormatName} from './formats';

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long before the start each phase begins. */
export const LEAD = {join: 7 * DAY, checkin: HOUR, seeding: 15 * MINUTE, started: 0};

export type Status =
  'created' | 'join' | 'checkin' | 'seeding' | 'started' | 'finished' | 'cancelled';

export interface Checks {
  minSkillLevel?: number;
  maxSkillLevel?: number;
  minAge?: number;
  memberships?: string[];
  whitelistGeoCountries?: string[];
  emailVerified?: boolean;
}

/** A tournament as the world finds it at its start. */
export interface Seed extends StoryTournament {
  type: FormatName;
  status: Status;
  /** From the start of the world, in ms. */
  startsIn: number;
  /** How many have joined, the named teams among them. */
  joined: number;
  slots: number;
  teams?: StoryTeam[];
  /** Of one that is under way. */
  roundsPlayed?: number;
  isEasyJoin?: boolean;
  hasCheckIn?: boolean;
  hasPreRegistration?: boolean;
  hasScreening?: boolean;
  joinQueue?: 'optional' | 'only';
  checks?: Checks;
}

const {fiveAlive, paperTigers, duskPatrol, aurora, falcons, kindling} = TEAMS;
const RIVALS = [paperTigers, duskPatrol, aurora, falcons];

let last = Object.keys(TOURNAMENTS).length;

function named(name: string, game: StoryGame = GAMES.siege, region = 'EU'): StoryTournament {
  const organizers = Object.values(ORGANIZERS);
  const organizerId = organizers[++last % organizers.length]?.id ?? '';
  return {id: tournamentId(last), name, game: game.id, region, organizerId};
}

const open = (story: StoryTournament, hours: number, more?: Partial<Seed>): Seed => ({
  ...story,
  type: 'bracket',
  status: 'join',
  startsIn: hours * HOUR,
  joined: 5,
  slots: 16,
  ...more,
});

const SERIES: [FormatName, string, StoryGame][] = [
  ['bracket', 'Knockout', GAMES.siege],
  ['doubleElimination', 'Second Chance', GAMES.siege],
  ['roundRobin', 'Carousel', GAMES.siege],
  ['swiss', 'Alpine', GAMES.drift],
  ['stage', 'Wildfire', GAMES.ember],
  ['ffaLeague', 'Hearth League', GAMES.ember],
];

export const SEEDS: readonly Seed[] = [
  open(TOURNAMENTS.winterCup, 0.75, {
    status: 'checkin',
    hasCheckIn: true,
    joined: 12,
    teams: [fiveAlive, ...RIVALS],
  }),
  open(TOURNAMENTS.nightOpen, 5, {isEasyJoin: true, hasCheckIn: true, joinQueue: 'optional'}),
  open(TOURNAMENTS.grandMasters, -2, {
    status: 'started',
    joined: 128,
    slots: 128,
    roundsPlayed: 2,
    teams: RIVALS,
  }),
  open(TOURNAMENTS.autumnClash, -20 * 24, {
    type: 'doubleElimination',
    status: 'finished',
    // Only its team panel leads to the winners' card.
    isEasyJoin: true,
    joined: 8,
    slots: 8,
    teams: [fiveAlive, ...RIVALS],
  }),
  open(TOURNAMENTS.hairpinSprint, 3, {type: 'swiss', joined: 21, slots: 32}),
  open(TOURNAMENTS.emberRoyale, -1, {
    type: 'stage',
    status: 'started',
    joined: 32,
    slots: 32,
    roundsPlayed: 1,
    teams: [kindling],
  }),

  // Every way of joining.
  open(named('Lone Wolves'), 4, {joinQueue: 'only'}),
  open(named('Premade Masters'), 26, {type: 'doubleElimination', teams: RIVALS}),
  open(named('Early Birds'), 50, {isEasyJoin: true, hasPreRegistration: true, hasCheckIn: true}),
  open(named('Campus Series'), 30, {isEasyJoin: true, hasScreening: true}),
  open(named('Pit Stop Trials', GAMES.drift), 8, {hasScreening: true}),
  open(named('Spring Invitational'), 10 * 24, {status: 'created', joined: 0}),
  open(named('Lunch Break Cup'), 0.2, {status: 'seeding', joined: 16}),
  open(named('The Tournament That Was Called Off Because Nobody Brought a Cable'), -30, {
    status: 'cancelled',
    joined: 1,
  }),

  // Every reason to be turned away.
  open(named('Full House'), 6, {joined: 8, slots: 8, isEasyJoin: true}),
  open(named('Top Floor', GAMES.drift), 7, {checks: {minSkillLevel: 8, maxSkillLevel: 10}}),
  open(named('Prairie Open', GAMES.drift, 'NA'), 10, {organizerId: ORGANIZERS.zelvan.id}),
  open(named('Copa do Brasil', GAMES.drift), 12, {checks: {whitelistGeoCountries: ['BR', 'PT']}}),
  open(named('Veterans’ Night', GAMES.drift), 28, {checks: {minAge: 40}}),
  open(named('Signed and Sealed', GAMES.drift), 31, {checks: {emailVerified: true}}),
  open(named('Premium Evening'), 9, {isEasyJoin: true, checks: {memberships: ['premium']}}),

  // Every format before, during and after play, with few and with many.
  ...SERIES.flatMap(([type, name, game], i) =>
    [3, 128].flatMap(joined => {
      const series = (edition: string, status: Status, startsIn: number): Seed => ({
        ...named(`${name} ${joined === 3 ? 'Trio' : '128'} ${edition}`, game),
        type,
        status,
        startsIn,
        joined,
        slots: joined === 3 ? 4 : joined,
        // Three are through a free-for-all in one match.
        roundsPlayed: type === 'stage' && joined === 3 ? 0 : 1,
      });
      return [
        series('III', 'join', (1 + i) * DAY),
        series('II', 'started', -HOUR),
        series('I', 'finished', -(2 + i) * DAY),
      ];
    }),
  ),

  // The longest lists of participants and results.
  open(named('Thousand Laps', GAMES.drift), -9 * 24, {
    status: 'finished',
    joined: 1000,
    slots: 1024,
  }),

  // The rarer turns of easy join.
  open(named('Campfire Duos', GAMES.ember), 11, {type: 'stage', isEasyJoin: true}),
  open(named('Waiting List'), 0.8, {
    status: 'checkin',
    joined: 12,
    slots: 8,
    isEasyJoin: true,
    hasPreRegistration: true,
    hasCheckIn: true,
  }),
  open(named('Second Thoughts'), 52, {isEasyJoin: true, hasPreRegistration: true}),
];
