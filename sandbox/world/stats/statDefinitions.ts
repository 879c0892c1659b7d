/*
 * Describes the stats of each game as data: an ID leads to a label and to a function that reads
 * the value from a player's match, a side or a list of matches. The Stats class picks a game's
 * definitions by ID and passes the fitting group to computeStats, while getStatsConfiguration
 * turns the same groups into the labels that explain those IDs. A stat is therefore added in its
 * group, and in the grouping if it should be listed there.
 */
import type {Pictures} from '../pictures';
import {GAMES} from '../story';
import {getMaps} from '../votes';
import {type PlayerStats, type SideStats, sumBy} from './scoreboard';

/** Stats by ID, each with a label and the function that computes its value. */
type StatGroup<Of> = Record<string, [label: string, read: (of: Of) => number | string[]]>;

/** The stats of a game. Stat IDs differ between games, so that the app can't rely on fixed ones. */
export interface StatDefinitions {
  playerStatGroup: StatGroup<PlayerStats>;
  sideStatGroup: StatGroup<SideStats>;
  /** Stats over several matches of a player, latest match first. */
  careerStatGroup: StatGroup<PlayerStats[]>;
  /**
   * Lists stat IDs by the place where they are used. It isn't checked against the groups by the
   * compiler, so a renamed stat has to be changed here as well.
   */
  grouping: Record<string, unknown>;
  /**
   * Controls both the map entry in the configuration and the segments by map in a player's career.
   */
  hasMaps?: boolean;
}

type NumericStat =
  'kills' | 'deaths' | 'assists' | 'headshots' | 'damage' | 'place' | 'score' | 'bestLap';

/**
 * Treats a whole of 0 as 1, so that no result is NaN or infinite. A player with 9 kills and no
 * deaths has a ratio of 9, and one without matches has a win rate of 0.
 */
const getRatio = (part: number, whole: number) => part / Math.max(whole, 1);
/**
 * Returns a whole number: 7 headshots in 12 kills are 58.33 percent, which becomes 58.
 */
const getPercent = (part: number, whole: number) => Math.round(100 * getRatio(part, whole));
const sumStat = (count: NumericStat) => (players: PlayerStats[]) =>
  sumBy(players, player => player[count]);
/**
 * Divides by the number of matches, so kills of 10, 12 and 17 give 13. An empty list gives 0.
 */
const averageStat = (count: NumericStat) => (players: PlayerStats[]) =>
  getRatio(sumStat(count)(players), players.length);
const countMatches = (players: PlayerStats[]) => players.length;
const countWins = (players: PlayerStats[]) => players.filter(({isWin}) => isWin).length;
const getWinRate = (players: PlayerStats[]) => getPercent(countWins(players), players.length);
/**
 * Relies on the latest match being first, and takes fewer than five if the player has played less.
 */
const getRecentResults = (players: PlayerStats[]) =>
  players.slice(0, 5).map(({isWin}) => (isWin ? '1' : '0'));
/**
 * Counts the wins before the first loss. The extra loss at the end makes sure that one is found:
 * win, win, loss gives 2, a list of three wins gives 3, and an empty list gives 0.
 */
const getWinStreak = (players: PlayerStats[]) =>
  [...players, {isWin: false}].findIndex(({isWin}) => !isWin);

export const MAP_STAT = 'i1';
export const MAP_SEGMENT = 'maps';

/**
 * The average K/D ratio and headshot percentage are calculated from totals, so matches with many
 * kills weigh more. For 20 kills with 10 deaths and 1 kill with 5 deaths, the ratio is 21 / 15 =
 * 1.4, whereas the mean of 2 and 0.2 would be 1.1. The grouping also names elo and MAP_STAT, whose
 * values come from Stats.getStatsByMatch and not from a group.
 */
const SIEGE: StatDefinitions = {
  hasMaps: true,
  playerStatGroup: {
    i6: ['Kills', player => player.kills],
    i7: ['Assists', player => player.assists],
    i8: ['Deaths', player => player.deaths],
    i13: ['Headshots', player => player.headshots],
    c2: ['K/D Ratio', player => getRatio(player.kills, player.deaths)],
    c4: ['Headshots %', player => getPercent(player.headshots, player.kills)],
  },
  sideStatGroup: {
    c5: ['Final Score', side => side.score],
    c6: ['Team Kills', side => sumStat('kills')(side.players)],
  },
  careerStatGroup: {
    m1: ['Matches', countMatches],
    m2: ['Wins', countWins],
    m3: ['Total Kills', sumStat('kills')],
    m4: ['Total Deaths', sumStat('deaths')],
    k1: ['Average Kills', averageStat('kills')],
    k3: ['Average Assists', averageStat('assists')],
    k5: [
      'Average K/D Ratio',
      players => getRatio(sumStat('kills')(players), sumStat('deaths')(players)),
    ],
    k6: ['Win Rate %', getWinRate],
    k8: [
      'Average Headshots %',
      players => getPercent(sumStat('headshots')(players), sumStat('kills')(players)),
    ],
    s0: ['Recent Results', getRecentResults],
    s1: ['Current Win Streak', getWinStreak],
  },
  grouping: {
    main_stats: ['m1', 'k6', 's1', 's0', 'k5', 'k8'],
    performance_by_match: ['elo', 'i6', 'c2', 'c4'],
    match_pref_overview: {key: MAP_STAT, items: ['m1', 'k6', 'k5'], default_segment: MAP_SEGMENT},
    match_pref: {key: MAP_STAT, items: ['m1', 'k6', 'k5', 'm2', 'm3', 'm4', 'k1', 'k3', 'k8']},
    user_total_matches_played: 'm1',
    user_win_rate: 'k6',
    user_recent_results: 's0',
    team_result_summary: ['c5', 'c6'],
    match_result: {
      items: ['i6', 'i7', 'i8', 'c2'],
      sortKey: {type: 'integer'},
      aux_keys: {gameMode: {'5v5': ['i13', 'c4']}},
    },
  },
};

/**
 * PlayerStats has the same fields for every game, so this one shows score as heats won and kills
 * as overtakes. The best lap has decimals, hence the float as sort key.
 */
const DRIFT: StatDefinitions = {
  playerStatGroup: {
    heats: ['Heats Won', player => player.score],
    lap: ['Best Lap (s)', player => player.bestLap],
    overtakes: ['Overtakes', player => player.kills],
  },
  sideStatGroup: {final: ['Final Score', side => side.score]},
  careerStatGroup: {
    races: ['Races', countMatches],
    won: ['Win Rate %', getWinRate],
    form: ['Recent Results', getRecentResults],
    avg_lap: ['Average Best Lap (s)', averageStat('bestLap')],
  },
  grouping: {
    main_stats: ['races', 'won', 'form', 'avg_lap'],
    performance_by_match: ['elo', 'lap', 'overtakes'],
    user_total_matches_played: 'races',
    user_win_rate: 'won',
    user_recent_results: 'form',
    team_result_summary: ['final'],
    match_result: {items: ['heats', 'lap', 'overtakes'], sortKey: {type: 'float'}},
  },
};

/** This game is a free-for-all, so players have a placement instead of a win or loss. */
const PUBG_MOBILE: StatDefinitions = {
  playerStatGroup: {
    e1: ['Eliminations', player => player.kills],
    e2: ['Damage', player => player.damage],
    e3: ['Placement', player => player.place],
  },
  sideStatGroup: {t1: ['Placement', side => side.place], t2: ['Points', side => side.score]},
  careerStatGroup: {
    l1: ['Matches', countMatches],
    l2: ['Last Standing', countWins],
    l3: ['Total Eliminations', sumStat('kills')],
    l4: ['Average Placement', averageStat('place')],
    l5: ['Average Damage', players => Math.round(averageStat('damage')(players))],
  },
  grouping: {
    main_stats: ['l1', 'l2', 'l3', 'l4', 'l5'],
    performance_by_match: ['e1', 'e2', 'e3'],
    user_total_matches_played: 'l1',
    team_result_summary: ['t1', 't2'],
    // Placement comes first, because nothing else in the match room shows who has won.
    match_result: {items: ['e3', 'e1', 'e2'], sortKey: {type: 'integer'}},
  },
};

/** Games that nobody plays yet use the first game's stats, but have no maps. */
const DEFAULT: StatDefinitions = {
  ...SIEGE,
  hasMaps: false,
  grouping: {...SIEGE.grouping, match_pref_overview: undefined, match_pref: undefined},
};

const DEFINITIONS_BY_GAME = new Map([
  [GAMES.siege.id, SIEGE],
  [GAMES.drift.id, DRIFT],
  [GAMES.pubgMobile.id, PUBG_MOBILE],
]);

/**
 * Falls back to the default for every ID without an entry, so callers never have to handle a
 * missing definition.
 */
export const getStatDefinitions = (game: string): StatDefinitions =>
  DEFINITIONS_BY_GAME.get(game) ?? DEFAULT;

/** Computes all stats of a group. The service sends numbers as strings. */
export function computeStats<Of>(
  stats: StatGroup<Of>,
  source: Of,
): Record<string, string | string[]> {
  // Keeps at most two decimals, so 7 / 3 is sent as 2.33 and 5 as 5. Lists such as the recent
  // results consist of strings already.
  const formatValue = (value: number | string[]) =>
    Array.isArray(value) ? value : String(Math.round(value * 100) / 100);
  return Object.fromEntries(
    Object.entries(stats).map(([id, [, compute]]) => [id, formatValue(compute(source))]),
  );
}

export function getStatsConfiguration(game: string, pictures: Pictures) {
  const {playerStatGroup, sideStatGroup, careerStatGroup, grouping, hasMaps} =
    getStatDefinitions(game);
  // Merges the groups into one object, so stat IDs must be unique across all three groups of a
  // game.
  const labels = Object.entries({...playerStatGroup, ...sideStatGroup, ...careerStatGroup}).map(
    ([id, [en]]) => [id, {label: {en}}],
  );
  // The keys are the GUIDs that a vote stores as its pick, which lets a match's map ID be resolved
  // to a name and images.
  const maps = getMaps(pictures).map(map => [
    map.guid,
    {label: {en: map.name}, image_url_regular: map.image_lg, image_url_small: map.image_sm},
  ]);
  // The map entry is left out unless hasMaps is true, because spreading false or undefined adds no
  // properties.
  const mapping = {
    ...Object.fromEntries(labels),
    elo: {label: {en: 'Elo'}},
    ...(hasMaps && {[MAP_STAT]: {label: {en: 'Map'}, values: Object.fromEntries(maps)}}),
  };
  return {id: game, mapping, grouping};
}
