/*
 * Builds the detailed record of a tournament from its seed, its game mode and its current state.
 * The planned rounds are turned into groups with a schedule, and the record takes its overall
 * round count and schedule from group 1. Times are epoch milliseconds counted back from the start
 * for the phases before it and forward for the rounds. Plans are cached for the life of the module
 * and shared by tournaments of the same format and size.
 */
import {createOverview} from '../matches';
import {getRulesId} from '../rules';
import {ORGANIZERS, type StoryGame} from '../story';
import type {World} from '../world';
import {type FormatName, planRounds} from './formats';
import {PHASE_LEAD_MS} from './seeds';
import type {Tournament} from './tournament';
import {ROUND_MS} from './tournamentPlay';

/**
 * The position in each list is the group number minus one, so group 2 of a double elimination is
 * the lower bracket. Formats missing here get no group type.
 */
const BRACKETS: Partial<Record<FormatName, string[]>> = {
  bracket: ['simpleBracket'],
  doubleElimination: ['simpleBracket', 'lowerBracket', 'finalBracket'],
};

/**
 * Entries are shared between tournaments, so callers must treat a plan as read-only.
 */
const cachedPlans = new Map<string, ReturnType<typeof planRounds>>();

/** Returns the planned rounds. Before the start, the plan assumes that all slots will be taken. */
export function getPlan({seed, play, status}: Tournament) {
  const isPlayed = status === 'started' || status === 'finished';
  // The actual entrants count as soon as there is a `play`. Without one, a started or finished
  // tournament uses the seed's joined number, and any other status, including cancelled, uses the
  // slots.
  const count = play?.entrants.length ?? (isPlayed ? seed.joined : seed.slots);
  // Format and count are all that `planRounds` receives, so they identify a plan: a "bracket" for
  // 16 has the key "bracket/16". A changed count leads to a new key, so entries never need to be
  // cleared.
  const key = `${seed.type}/${count}`;
  const cachedPlan = cachedPlans.get(key) ?? planRounds(seed.type, count);
  cachedPlans.set(key, cachedPlan);
  return cachedPlan;
}

/** Returns the number of rounds and the schedule of each group. */
function getGroups(tournament: Tournament) {
  const groups: Record<
    number,
    {
      type?: string;
      totalRounds: number;
      currentRoundNumber: number;
      schedule: Record<number, {date: number}>;
    }
  > = {};
  for (const [roundIndex, pairings] of getPlan(tournament).entries()) {
    for (const {group, round} of pairings) {
      // Created by the first pairing of a group and kept for the rest. The current round is that
      // of the group's last match in `play.matches`, which relies on later rounds coming later in
      // that list, or 1 if it has none yet.
      groups[group] ??= {
        type: BRACKETS[tournament.seed.type]?.[group - 1],
        totalRounds: 0,
        currentRoundNumber:
          tournament.play?.matches.filter(match => match.group === group).at(-1)?.round ?? 1,
        schedule: {},
      };
      // Overwritten by each pairing, so the last round seen stands. This gives the total only
      // because the plan lists a group's rounds in ascending order.
      groups[group].totalRounds = round;
      // The date follows the position in the whole plan, not the round number within the group. If
      // round 1 of a group is in the third entry of the plan, it starts two round lengths after
      // the tournament.
      groups[group].schedule[round] = {date: tournament.start + roundIndex * ROUND_MS};
    }
  }
  return groups;
}

/**
 * Describes the match settings as a tree of labelled nodes. A mode without maps gets no map node
 * at all, rather than an empty one.
 */
export function getMatchConfiguration(mode: StoryGame) {
  // The name carries the path to a nested node, so "game|pauses" gets the id "tree|game|pauses".
  const createNode = (name: string, label: string, priority: number, values: object) => ({
    id: `tree|${name}`,
    label: {en: label},
    display: {priority},
    values,
  });
  const maps = {
    value: mode.maps.map(name => ({name})),
    voting_steps: ['drop', 'drop', 'drop', 'pick'],
  };
  return {
    overview: {...createOverview(mode), elo_mode: mode.modeName, expire_seconds: 360},
    tree: {
      location: createNode('location', 'Server', 1, {value: {name: 'Closest to both'}}),
      ...(mode.maps.length > 0 && {map: createNode('map', 'Maps', 2, maps)}),
      game: {
        ...createNode('game', 'Game', 3, {}),
        children: {
          overtime: createNode('game|overtime', 'Overtime', 1, {value: true}),
          pauses: createNode('game|pauses', 'Pauses', 2, {value: 4}),
        },
      },
    },
  };
}

/**
 * Optional parts are spread in, so that their keys are absent rather than false when they don't
 * apply. `zelvanPoints` adds up what all ranks receive together: a prize of 50 for ranks 3 to 4
 * counts 50 * (4 - 3 + 1) = 100. In `joinChecks`, the seed's own checks come last and replace the
 * default skill range of 1 to 10.
 */
export function createTournamentRecord(world: World, tournament: Tournament) {
  const {seed, mode, start, status, entryCount, prizes, screening} = tournament;
  const {id, name, game, region, type, slots, organizerId, checks} = seed;
  const organizer = Object.values(ORGANIZERS).find(other => other.id === organizerId);
  const groups = getGroups(tournament);
  // Joining ends when seeding begins. The same two times also bound the queue, and the end doubles
  // as the end of the check-in.
  const [joinStart, joinEnd] = [start - PHASE_LEAD_MS.join, start - PHASE_LEAD_MS.seeding];
  // Having a minimum age marks the tournament as sensitive, both in the record itself and in its
  // join checks.
  const sensitive = Boolean(checks?.minAge);
  return {
    id,
    name,
    game,
    region,
    type,
    status,
    slots,
    organizerId,
    sensitive,
    groups,
    description: `**${name}** is a ${mode.modeName} tournament of ${mode.name} for up to ${slots}, run by ${organizer?.name}.\n\nBe ten minutes early. Whoever is late loses the match.`,
    organizer: {id: organizerId, name: organizer?.name},
    avatar: world.pictures.getCrestUrl(seed),
    coverImage: world.pictures.getCoverUrl(seed),
    rulesId: getRulesId(organizerId),
    rankingType: mode.teamSize > 1 ? 'team' : 'solo',
    registrationMode: seed.isEasyJoin ? 'EASY_JOIN' : 'CLASSIC',
    tags: seed.hasPreRegistration ? ['PRE_REGISTRATION'] : [],
    acRequired: mode.maps.length > 0,
    calculateElo: false,
    chatEnabled: true,
    roles: {},
    subscriptionStart: joinStart,
    subscriptionEnd: joinEnd,
    championshipStart: start,
    checkinEnabled: Boolean(seed.hasCheckIn),
    ...(seed.hasCheckIn && {checkinStart: start - PHASE_LEAD_MS.checkin, checkinClear: joinEnd}),
    currentSubscriptions: entryCount,
    participants: {
      total: entryCount,
      withReservedSlot: seed.hasPreRegistration ? tournament.entries.reservedSlotCount : entryCount,
    },
    totalGroups: Object.keys(groups).length,
    totalRounds: groups[1]?.totalRounds ?? 1,
    schedule: groups[1]?.schedule,
    matchConfiguration: getMatchConfiguration(mode),
    ...(mode.teamSize > 1 && {
      substitutionConfiguration: {maxSubstitutes: 2, maxSubstitutions: 2},
      coachesConfiguration: {enabled: true},
    }),
    prizeConfiguration: {
      prizes,
      zelvanPoints: prizes.reduce(
        (sum, prize) => sum + prize.zelvan_points * (prize.end_rank - prize.start_rank + 1),
        0,
      ),
    },
    queueConfiguration: {
      allowedQueueJoin: Boolean(seed.joinQueue),
      soloJoinOnly: seed.joinQueue === 'only',
      queueJoinStart: joinStart,
      queueJoinEnd: joinEnd,
    },
    joinChecks: {
      checkGame: true,
      checkRegion: true,
      checkGeoLocation: true,
      game,
      region,
      sensitive,
      minSkillLevel: 1,
      maxSkillLevel: 10,
      ...checks,
    },
    ...(screening && {screening: {id: screening.id, enabled: true}}),
  };
}
