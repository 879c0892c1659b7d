/*
 * Defines per game which stats exist, how they are labelled and how they are calculated. Each
 * sheet holds tables of readers for a single line, for a side and for a whole career, and a
 * grouping that refers to the stats by their IDs. The same tables serve two purposes: fill runs
 * the readers to get values, and configurationOf takes only the labels, so an ID has its value and
 * its label from one entry.
 */
import type {Pictures} from '../pictures';
import {GAMES} from '../story';
import {mapsOf} from '../votes';
import {type Line, type Side, sum} from './scoreboard';

/** A stat: what it is called, and how it is worked out. */
type Stats<Of> = Record<string, [label: string, read: (of: Of) => number | string[]]>;

/** What a game counts. No two games share their stats, so that the app can't lean on any. */
export interface Sheet {
  /**
   * The IDs of all three tables end up in one mapping, so an ID used in two of them would keep
   * only the last label.
   */
  ofPlayer: Stats<Line>;
  ofSide: Stats<Side>;
  /** Over a player's matches, the latest first: all of them, or those on one map. */
  ofCareer: Stats<Line[]>;
  grouping: Record<string, unknown>;
  hasMaps?: boolean;
}

/**
 * Limited to the numeric fields of a line, so that total and average can add up any of them.
 */
type Count =
  'kills' | 'deaths' | 'assists' | 'headshots' | 'damage' | 'place' | 'score' | 'bestLap';

/**
 * A whole of 0 counts as 1, which avoids a division by zero: 12 kills without a death give 12, and
 * an empty career gives 0.
 */
const ratio = (part: number, whole: number) => part / Math.max(whole, 1);
const percent = (part: number, whole: number) => Math.round(100 * ratio(part, whole));
/**
 * Takes the field first and returns a reader, so that the result can be put directly into a table.
 */
const total = (count: Count) => (lines: Line[]) => sum(lines, line => line[count]);
const average = (count: Count) => (lines: Line[]) => ratio(total(count)(lines), lines.length);
const matches = (lines: Line[]) => lines.length;
const wins = (lines: Line[]) => lines.filter(({isWin}) => isWin).length;
const winRate = (lines: Line[]) => percent(wins(lines), lines.length);
/**
 * Needs the latest match first. The result stays a list of up to five texts, which fill passes on
 * as it is.
 */
const recent = (lines: Line[]) => lines.slice(0, 5).map(({isWin}) => (isWin ? '1' : '0'));
/**
 * The added loss ends the search if all matches were won: two wins and nothing else give 2, and an
 * empty list gives 0 instead of -1.
 */
const streak = (lines: Line[]) => [...lines, {isWin: false}].findIndex(({isWin}) => !isWin);

export const MAP_STAT = 'i1';
export const MAP_SEGMENT = 'maps';

/**
 * Career ratios divide totals and don't average the ratios of single matches: 10 kills with 5
 * deaths and 2 with 10 give 12 / 15 = 0.8, not 1.1. If a stat's ID changes here, it has to change
 * in the grouping too. The IDs elo and MAP_STAT are in no table, because configurationOf adds
 * their labels.
 */
const SIEGE: Sheet = {
  hasMaps: true,
  ofPlayer: {
    i6: ['Kills', line => line.kills],
    i7: ['Assists', line => line.assists],
    i8: ['Deaths', line => line.deaths],
    i13: ['Headshots', line => line.headshots],
    c2: ['K/D Ratio', line => ratio(line.kills, line.deaths)],
    c4: ['Headshots %', line => percent(line.headshots, line.kills)],
  },
  ofSide: {
    c5: ['Final Score', side => side.score],
    c6: ['Team Kills', side => total('kills')(side.lines)],
  },
  ofCareer: {
    m1: ['Matches', matches],
    m2: ['Wins', wins],
    m3: ['Total Kills', total('kills')],
    m4: ['Total Deaths', total('deaths')],
    k1: ['Average Kills', average('kills')],
    k3: ['Average Assists', average('assists')],
    k5: ['Average K/D Ratio', lines => ratio(total('kills')(lines), total('deaths')(lines))],
    k6: ['Win Rate %', winRate],
    k8: ['Average Headshots %', lines => percent(total('headshots')(lines), total('kills')(lines))],
    s0: ['Recent Results', recent],
    s1: ['Current Win Streak', streak],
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
 * Shows the common fields under other names: score as heats won and kills as overtakes. As hasMaps
 * isn't set, the mapping gets no entry for maps.
 */
const DRIFT: Sheet = {
  ofPlayer: {
    heats: ['Heats Won', line => line.score],
    lap: ['Best Lap (s)', line => line.bestLap],
    overtakes: ['Overtakes', line => line.kills],
  },
  ofSide: {final: ['Final Score', side => side.score]},
  ofCareer: {
    races: ['Races', matches],
    won: ['Win Rate %', winRate],
    form: ['Recent Results', recent],
    avg_lap: ['Average Best Lap (s)', average('bestLap')],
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

/** A free-for-all: places instead of wins. */
const EMBER: Sheet = {
  ofPlayer: {
    e1: ['Eliminations', line => line.kills],
    e2: ['Damage', line => line.damage],
    e3: ['Placement', line => line.place],
  },
  ofSide: {t1: ['Placement', side => side.place], t2: ['Points', side => side.score]},
  ofCareer: {
    l1: ['Matches', matches],
    l2: ['Last Standing', wins],
    l3: ['Total Eliminations', total('kills')],
    l4: ['Average Placement', average('place')],
    l5: ['Average Damage', lines => Math.round(average('damage')(lines))],
  },
  grouping: {
    main_stats: ['l1', 'l2', 'l3', 'l4', 'l5'],
    performance_by_match: ['e1', 'e2', 'e3'],
    user_total_matches_played: 'l1',
    team_result_summary: ['t1', 't2'],
    match_result: {items: ['e1', 'e2'], sortKey: {type: 'integer'}},
  },
};

/** A game that nobody plays yet counts like the first, without its maps. */
const PLAIN: Sheet = {
  ...SIEGE,
  hasMaps: false,
  grouping: {...SIEGE.grouping, match_pref_overview: undefined, match_pref: undefined},
};

const SHEETS = new Map([
  [GAMES.siege.id, SIEGE],
  [GAMES.drift.id, DRIFT],
  [GAMES.ember.id, EMBER],
]);

/**
 * An unknown ID never fails, but gets the plain sheet.
 */
export const sheetOf = (game: string): Sheet => SHEETS.get(game) ?? PLAIN;

/** The service writes every number as text. */
export function fill<Of>(stats: Stats<Of>, of: Of): Record<string, string | string[]> {
  // Rounds to two decimals without padding: 7 / 3 becomes 2.33 and 12 stays 12.
  const write = (value: number | string[]) =>
    Array.isArray(value) ? value : String(Math.round(value * 100) / 100);
  return Object.fromEntries(Object.entries(stats).map(([id, [, read]]) => [id, write(read(of))]));
}

export function configurationOf(game: string, pictures: Pictures) {
  const {ofPlayer, ofSide, ofCareer, grouping, hasMaps} = sheetOf(game);
  const labels = Object.entries({...ofPlayer, ...ofSide, ...ofCareer}).map(([id, [en]]) => [
    id,
    {label: {en}},
  ]);
  const maps = mapsOf(pictures).map(map => [
    map.guid,
    {label: {en: map.name}, image_url_regular: map.image_lg, image_url_small: map.image_sm},
  ]);
  // Spreading a false or undefined hasMaps adds nothing, so only games with maps get the map
  // entry.
  const mapping = {
    ...Object.fromEntries(labels),
    elo: {label: {en: 'Elo'}},
    ...(hasMaps && {[MAP_STAT]: {label: {en: 'Map'}, values: Object.fromEntries(maps)}}),
  };
  return {id: game, mapping, grouping};
}
