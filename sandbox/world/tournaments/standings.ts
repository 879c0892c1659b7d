/*
 * Turns a tournament's matches into leaderboards, one for each group and, in free-for-all modes,
 * one for each match. Both kinds share one builder, which ranks the entries by their points from
 * finished matches and adds results, prizes and profile data. Nothing is cached, so each call
 * reflects the matches as they are then. Leaderboard IDs carry the tournament's number, which can
 * be read back from the ID alone.
 */
import {makeId} from '../story';
import type {World} from '../world';
import type {TournamentEntry} from './entries';
import {getPoints, sortByPoints} from './formats';
import type {Tournament} from './tournament';
import {getPseudoRandom, type TournamentMatch} from './tournamentPlay';

/**
 * The ID of a leaderboard contains the tournament's number and a group or match number. The group
 * numbers start here, so that they differ from all match numbers.
 */
const FIRST_GROUP_NUMBER = 0x8000;
/**
 * The low 16 bits hold the group or match number. Group 1 of tournament 3 gives 0x38001, while its
 * match at index 1 gives 0x30001. Match indexes and group numbers must both stay below 0x8000, or
 * IDs would collide.
 */
const getLeaderboardId = (tournament: Tournament, number: number) =>
  makeId(25, tournament.number * 0x10000 + number);

/**
 * Drops the low 16 bits again: 0x38001 divided by 0x10000 and rounded down is 3.
 */
export const getTournamentNumber = (leaderboardId: string): number =>
  Math.floor(Number.parseInt(leaderboardId.slice(-12), 16) / 0x10000);

/**
 * Expects finished matches only, since any other would count as played and credit its first side
 * with a win. Everyone but the first side loses, so a match of 16 has 15 losers.
 */
function countResults(entry: TournamentEntry, matches: TournamentMatch[]) {
  const ownMatches = matches.filter(({sides}) => sides.includes(entry));
  // The sides of a finished match are sorted by result, so the first one has won.
  const won = ownMatches.filter(({sides}) => sides[0] === entry).length;
  const points = ownMatches.reduce(
    (sum, {sides}) => sum + getPoints(sides.indexOf(entry), sides.length),
    0,
  );
  return {points, played: ownMatches.length, won, lost: ownMatches.length - won};
}

function getPrizes({prizes}: Tournament, position: number) {
  // Both ends of a rank range are included: position 4 falls in the range 3 to 4, and position 5
  // gets no prize.
  const prize = prizes.find(
    ({start_rank, end_rank}) => start_rank <= position && position <= end_rank,
  );
  return prize ? [{type: 'POINTS', zelvan_points: prize.zelvan_points}] : [];
}

function createPlacement(world: World, {entries, seed}: Tournament, entry: TournamentEntry) {
  const profile = entries.getProfile(entry);
  return {
    entity_id: profile.id,
    entity_name: profile.name,
    entity_avatar: profile.avatar,
    roster_ids: entry.roster,
    type: profile.type === 'user' ? 'user' : 'team',
    entity_skill_level: world.getPlayer(entry.leader).games[seed.game]?.skill_level,
  };
}

/** Creates the rankings of a tournament's groups and matches in the leaderboard API's format. */
export function createStandings(world: World, tournament: Tournament) {
  // Before play has begun there are no matches, so both functions below return empty lists.
  const tournamentMatches = tournament.play?.matches ?? [];
  const isFfa = tournament.mode.mode === 'ffa';

  function createLeaderboard(id: string, matches: TournamentMatch[], fields: object) {
    // The presence of this key marks a single match, which awards no prizes. Group fields must
    // therefore leave it out.
    const isSingleMatch = 'bracket_placement' in fields;
    const finishedMatches = matches.filter(({isOver}) => isOver);
    // Taken from all matches, not just finished ones, so entries are listed before their first
    // result. The set removes repeats from later rounds.
    const entries = [...new Set(matches.flatMap(({sides}) => sides))];
    const rankings = sortByPoints(entries, finishedMatches).map((entry, i) => {
      const results = countResults(entry, finishedMatches);
      const {points, played} = results;
      // An entry without finished matches gets 0 kills, which also avoids passing a limit of 0.
      // Two matches give a limit of 12.
      const kills = played && getPseudoRandom(points + i, 6 * played);
      return {
        id: `${id}/${entry.id}`,
        leaderboard_id: id,
        position: i + 1,
        ...results,
        prizes: isSingleMatch ? [] : getPrizes(tournament, i + 1),
        ...(isFfa && {custom: {kills, placement_points: points}}),
        placement: createPlacement(world, tournament, entry),
      };
    });
    const leaderboard = {
      id,
      entity_id: tournament.id,
      size: rankings.length,
      leaderboard_mode: isFfa ? 'ffa' : 'classic',
      ...fields,
    };
    return {leaderboard, rankings};
  }

  const getGroupStandings = () =>
    [...new Set(tournamentMatches.map(({group}) => group))].map(group =>
      createLeaderboard(
        getLeaderboardId(tournament, FIRST_GROUP_NUMBER + group),
        tournamentMatches.filter(match => match.group === group),
        {group, round: null, leaderboard_name: `Group ${group}`},
      ),
    );
  const getMatchStandings = (filter: (match: TournamentMatch) => boolean = () => true) =>
    tournamentMatches.flatMap((match, i) => {
      // Filtering happens inside the loop so that `i` stays the index among all matches. Filtering
      // first would change the leaderboard IDs.
      if (!isFfa || !filter(match)) return [];
      const {group, round, placement, advancingCount} = match;
      return createLeaderboard(getLeaderboardId(tournament, i), [match], {
        group,
        round,
        bracket_placement: placement,
        delimiter: advancingCount,
        leaderboard_name: `Round ${round}, match ${placement}`,
      });
    });
  return {getGroupStandings, getMatchStandings};
}
